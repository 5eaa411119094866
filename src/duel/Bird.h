#pragma once

#include "core/AssetLink.h"
#include "duel/FlyingObject.h"

class SkeletonAnimation;
class SkeletonRagdoll;

// A bird of the hunt. When it is hit, it falls, gives the hunter more time, and turns into a roast that pays coins.
class Bird : public FlyingObject
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void Init(LevelBirdsHunt* newLevel) override;
    void UpdateObject(float deltaTime) override;
    void DamageApplied(FlyingObjectDamageType damageType, Vector2 direction) override;
    bool OnCollision(CollisionInfo&) override { return isFlying; } // weapons fly through a falling bird
    void ApplyDamage(CollisionInfo& info) override;

private:
    void Fall(Vector2 direction);
    void EmitMeat();

    // Template values
    AssetLink bloodEffect{"effects/BirdFeathers"}, meatEffect{"effects/BirdRoast"};
    Ref<SkeletonAnimation> birdSkeletonAnimationFly, birdSkeletonAnimationDead;
    Ref<SkeletonRagdoll> birdRagdollDead;
    float velocityImpulseMin = 0, velocityImpulseMax = 0; // speed after the hit, units/s
    float destroyBirdDelay = 0.8f;                         // seconds
    float timeAddMin = 0, timeAddMax = 0;                  // seconds that the hunter gains

    bool isKilled = false;

    REFLECT(Bird, bloodEffect, meatEffect, birdSkeletonAnimationFly, birdSkeletonAnimationDead, birdRagdollDead,
            velocityImpulseMin, velocityImpulseMax, destroyBirdDelay, timeAddMin, timeAddMax)
};
