#pragma once

#include "core/AssetLink.h"
#include "duel/FlyingObject.h"

class SkeletonAnimation;
class SkeletonRagdoll;

// Hit, it tumbles down, gives the hunter time, and turns into a roast that pays.
class Bird : public FlyingObject
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void Init(LevelBirdsHunt* newLevel) override;
    void UpdateObject(float deltaTime) override;
    void DamageApplied(FlyingObjectDamageType damageType, Vector2 direction) override;
    bool OnCollision(CollisionInfo&) override { return isFlying; } // who falls is no target any more
    void ApplyDamage(CollisionInfo& info) override;

private:
    void Fall(Vector2 direction);
    void EmitMeat();

    // Template values
    AssetLink bloodEffect{"effects/BirdFeathers"}, meatEffect{"effects/BirdRoast"};
    Ref<SkeletonAnimation> birdSkeletonAnimationFly, birdSkeletonAnimationDead;
    Ref<SkeletonRagdoll> birdRagdollDead;
    float velocityImpulseMin = 0, velocityImpulseMax = 0; // units/s of the fall
    float destroyBirdDelay = 0.8f;                         // seconds
    float timeAddMin = 0, timeAddMax = 0;                  // seconds for the hunter

    bool isKilled = false;

    REFLECT(Bird, bloodEffect, meatEffect, birdSkeletonAnimationFly, birdSkeletonAnimationDead, birdRagdollDead,
            velocityImpulseMin, velocityImpulseMax, destroyBirdDelay, timeAddMin, timeAddMax)
};
