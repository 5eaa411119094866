#pragma once

#include "core/AssetLink.h"
#include "fatalities/SceneProp.h"

class FatalityBase;
class FatalityManager;
class ObserverPhysics;
struct Collision;

// One of the many things that a scene drops on its victim. It bounces off him, sometimes tears off the struck part, and
// stays on the ground. Its object is a child of the scene's object.
class FatalityBrick : public SceneProp
{
public:
    void ReadRow(TableRow& row) override;
    void OnFirstFrame() override; // it has been thrown by now
    virtual void RemoveEventHandlers();
    FatalityBase* Scene() const;

protected:
    FatalityManager* CachedManager() const;
    void AddTrail();

    // Template values
    float breakProbability = 0.2f; // of tearing off a struck head or limb
    AssetLink brickCollisionEffectPrefab, brickTrailEffectPrefab;
    std::string soundCollisionName;

    Ref<SceneObject> trail;

private:
    void ObserverPhysics_EventTriggerEnter(Collider* other);
    void ObserverPhysics_EventCollisionEnter(const Collision& collision);
    void StrikeCharacter(Collider* part);

    Ref<ObserverPhysics> observer;
    std::vector<std::string> breakBonesNames; // parts that this thing has torn off
    bool isCharacterDamaged = false, isCollided = false;

    REFLECT(FatalityBrick, breakProbability, brickCollisionEffectPrefab, brickTrailEffectPrefab, soundCollisionName)
};

// An arrow: it points in the direction in which it was thrown, and sticks in whatever it hits.
class FatalityArrowHuntress : public FatalityBrick
{
public:
    void OnFirstFrame() override;
    void OnCollisionEnter(const Collision& collision) override;

private:
    REFLECT(FatalityArrowHuntress)
};

// Blows the victim apart when it hits him. The rockets still in the air then explode harmlessly.
class FatalityRocket : public FatalityBrick
{
public:
    static inline Event<> OnExplode; // any rocket has blown a fighter apart
    Event<> OnShellCollide; // this rocket has hit something

    void OnFirstFrame() override;
    void OnCollisionEnter(const Collision& collision) override;
    void ExplodeRocket(); // makes this rocket harmless

private:
    void OnCollision(Collider* part);

    // Template values
    float explodeForce = 0; // units/s
    bool isPointed = true; // flies point first and vanishes on impact

    bool isExplosionAvailable = true, hasLanded = false;

    REFLECT(FatalityRocket, explodeForce, isPointed)
};

// A stick of dynamite, which hisses. FatalityTNTs explodes all of them at once.
class FatalityTNT : public FatalityBrick
{
public:
    void OnFirstFrame() override;

private:
    void Clunk(const Collision& collision);

    Ref<ObserverPhysics> observerPhysics;

    REFLECT(FatalityTNT)
};
