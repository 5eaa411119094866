#pragma once

#include "core/AssetLink.h"
#include "fatalities/SceneProp.h"

class FatalityBase;
class FatalityManager;
class ObserverPhysics;
struct Collision;

// A thing that a scene rains on its victim: it bounces off him, may take a limb along, and stays in a heap. It hangs
// below the scene that throws it.
class FatalityBrick : public SceneProp
{
public:
    void ReadRow(TableRow& row) override;
    void OnFirstFrame() override; // on its way by now
    virtual void RemoveEventHandlers();

protected:
    FatalityBase* Scene() const;
    FatalityManager* CachedManager() const;
    void AddTrail();

    // Template values
    float breakProbability = 0.2f; // of taking off the limb that it strikes
    AssetLink brickCollisionEffectPrefab, brickTrailEffectPrefab;
    std::string soundCollisionName;

    Ref<SceneObject> trail;

private:
    void ObserverPhysics_EventTriggerEnter(Collider* other);
    void ObserverPhysics_EventCollisionEnter(const Collision& collision);
    void StrikeCharacter(Collider* part);

    Ref<ObserverPhysics> observer;
    std::vector<std::string> breakBonesNames; // torn off by this one
    bool isCharacterDamaged = false, isCollided = false;

    REFLECT(FatalityBrick, breakProbability, brickCollisionEffectPrefab, brickTrailEffectPrefab, soundCollisionName)
};

// Points where it flies and sticks where it arrives.
class FatalityArrowHuntress : public FatalityBrick
{
public:
    void OnFirstFrame() override;
    void OnCollisionEnter(const Collision& collision) override;

private:
    REFLECT(FatalityArrowHuntress)
};

// Blows the victim apart, once: the others of its rain only bang.
class FatalityRocket : public FatalityBrick
{
public:
    static inline Event<> OnExplode; // on a fighter
    Event<> OnShellCollide; // on anything

    void OnFirstFrame() override;
    void OnCollisionEnter(const Collision& collision) override;
    void ExplodeRocket(); // harmless from now on

private:
    void OnCollision(Collider* part);

    // Template values
    float explodeForce = 0; // units/s
    bool isPointed = true;  // flies head on; otherwise it tumbles, and is heavy enough to stay

    bool isExplosionAvailable = true, hasLanded = false;

    REFLECT(FatalityRocket, explodeForce, isPointed)
};

// Hisses until its rain lights it.
class FatalityTNT : public FatalityBrick
{
public:
    void OnFirstFrame() override;

private:
    void Clunk(const Collision& collision);

    Ref<ObserverPhysics> observerPhysics;

    REFLECT(FatalityTNT)
};
