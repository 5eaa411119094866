#pragma once

#include "core/CollisionInfo.h"
#include "engine/Event.h"
#include "engine/Skeleton.h"

class FatalityEffect;
class FatalityManager;
class FatalityMask;

// Bits: the parts of a body that a scene tears off or wounds.
ENUM(FatalityParts, None = 0, Head = 1, Arms = 2, Legs = 4, AllExceptBody = 7, Body = 8, All = 15)

// A scripted death, played for the last blow of one weapon. It counts down from its duration, or ends itself by raising
// OnFatalityFinish; the manager then stops it.
class FatalityBase : public Component
{
public:
    static inline Event<float> OnBrutalityShowed; // seconds until the title appears
    Event<FatalityBase*> OnFatalityFinish;

    virtual void InitFatality(FatalityManager* manager) { cachedManager = manager; }
    virtual void StartFatality(const CollisionInfo& infoCollision);
    virtual void UpdateFatality(float deltaTime);
    virtual void StopFatality() { isActive = false; }
    virtual void ExplodeCharacter(bool isNeedBloodEffects);
    virtual void PlayFatalityStartSound();
    virtual void PlayCrowdHappySound();
    virtual void BreakAllJoint(RigidBody* body);
    virtual void AnimationEnd(const Animation* animation); // the death animation has reached its end

    void StartAnimation(const Animation* animation);
    void StopAnimation(const Animation* animation);
    void BreakSelfJoint(RigidBody* body); // from its parent
    void BreakRelativeJoint(RigidBody* body); // from its children
    HingeJoint* GetRelativeJoint(RigidBody* body);
    void ShowBrutalityEffect(float delay); // once in a fighter's life

    WeaponType TypeWeapon() const { return typeWeapon; }
    FatalityActivationType ActivationType() const { return activationType; }
    bool IsActive() const { return isActive; }
    FatalityManager* CachedManager();
    FatalityEffect* CachedEffect() const;
    FatalityMask* CachedMask() const;

protected:
    void CurrentManager_CharacterAnimation_state_Event(int32_t track, const EventData* event);

    // Template values
    WeaponType typeWeapon{};
    FatalityActivationType activationType = FatalityActivationType::AnyType;
    float time = 0; // seconds
    float explodeForce = 0; // units/s of the parts that fly off

    Ref<FatalityManager> cachedManager;
    bool isActive = false;
    float currentTime = 0; // left
    const Animation* currentAnimation = nullptr;
    Ref<Collider> startFatalityCollider; // struck by the blow that started it
    Ref<BoneFollower> startFatalityUtilityBone;
    bool isBrutalityShowed = false;

    REFLECT(FatalityBase, typeWeapon, activationType, time, explodeForce)
};
