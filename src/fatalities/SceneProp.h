#pragma once

#include "engine/Component.h"
#include "engine/Renderer.h"
#include "engine/SceneObject.h"
#include "engine/Table.h"

class RigidBody;
class SkeletonAnimation;
class Sprite;

// A thing or an actor that a finishing scene brings along: a picture or a skeleton, which may fall and strike. Things
// that do more are classes of their own, named by "class" in the scenes table.
class SceneProp : public Component
{
public:
    // The template that a row describes under `member`: by a name alone, "prop/sign", "weapon/5", "actors/crab" or
    // "fighters/31", or by a record of fields. None if the row has no such member.
    static SceneProp* Take(TableRow& row, std::string_view member);
    template <class T>
    static T* Take(TableRow& row, std::string_view member)
    {
        SceneProp* prop = Take(row, member);
        return prop ? prop->Owner()->Get<T>() : nullptr;
    }
    static std::vector<Ref<SceneProp>> TakeList(TableRow& row, std::string_view member);

    static SceneObject* Find(std::string_view name); // its template, made when first asked for
    static std::vector<SceneObject*> Templates();
    static void ForgetTemplates(); // of the match before

    // Sets the fields. A class with props of its own takes them out first.
    virtual void ReadRow(TableRow& row) { row.SetFields(GetType().fields(this)); }

    // Lets a copy go: from then on it falls.
    RigidBody* Throw(Vector3 velocity, float spin = 0); // radians/s
    void Play(std::string_view animation, bool isLooped = false); // from its very first pose
    Sprite* Picture() const;
    SkeletonAnimation* Actor() const;

    // Template values
    std::string picture; // of an atlas, or
    std::string actor;   // a skeleton's skin
    float scale = 1;
    SortingLayer layer = SortingLayer::FX_Weapon_Front;
    bool gravity = false; // falls from the start, and meets whoever stands below
    bool isRound = false;
    float solidShare = 1; // of the picture's width and height
    bool isTrigger = false; // goes through whatever it meets, and tells

private:
    static SceneProp* Make(TableRow& record);
    void Build();
    void AddBody();

    REFLECT_IN_SOURCE(SceneProp)
};
