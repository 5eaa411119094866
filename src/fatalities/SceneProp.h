#pragma once

#include "engine/Component.h"
#include "engine/Renderer.h"
#include "engine/SceneObject.h"
#include "engine/Table.h"

class RigidBody;
class SkeletonAnimation;
class Sprite;

// An object (a picture) or an actor (a skeleton) of a finishing scene. Props with special behaviour have classes of
// their own, named by "class" in fatalities.json.
class SceneProp : public Component
{
public:
    // The template that a row describes under `member`, either by a name such as "prop/sign", "weapon/5", "actors/crab"
    // or "fighters/31", or by a record of fields. None if the row has no such member.
    static SceneProp* Take(TableRow& row, std::string_view member);
    template <class T>
    static T* Take(TableRow& row, std::string_view member)
    {
        SceneProp* prop = Take(row, member);
        return prop ? prop->Owner()->Get<T>() : nullptr;
    }
    static std::vector<Ref<SceneProp>> TakeList(TableRow& row, std::string_view member);

    static SceneObject* Find(std::string_view name); // the template of this name, created on first use
    static std::vector<SceneObject*> Templates();
    static void ForgetTemplates(); // destroys those of the previous match

    // Sets the fields from the table. An override must first take its props out of the row.
    virtual void ReadRow(TableRow& row) { row.SetFields(GetType().fields(this)); }

    // Throws the prop; from then on it falls.
    RigidBody* Throw(Vector3 velocity, float spin = 0); // spin in radians/s
    void Play(std::string_view animation, bool isLooped = false); // without blending from the previous pose
    Sprite* Picture() const;
    SkeletonAnimation* Actor() const;

    // Template values
    std::string picture; // in an atlas; empty for an actor
    std::string actor; // a skeleton's skin; empty for a picture
    float scale = 1;
    SortingLayer layer = SortingLayer::FX_Weapon_Front;
    bool gravity = false; // falls from the start, not only after Throw()
    bool isRound = false;
    float solidShare = 1; // of the picture's width and height
    bool isTrigger = false; // passes through other objects and only reports contacts

private:
    static SceneProp* Make(TableRow& record);
    void Build();
    void AddBody();

    REFLECT_IN_SOURCE(SceneProp)
};
