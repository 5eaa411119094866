#pragma once

#include "engine/Event.h"
#include "engine/Skeleton.h"
#include "weapons/Mjolnir.h"

// A tap fires its jet pack: it flies straight on, twice as fast. Its finishing scene uses this same object as an actor.
class Raccoon : public Mjolnir
{
public:
    static inline Event<> OnRaccoonExplode; // sent when it explodes in its finishing scene

    void OnEnable() override;
    void Shoot() override;
    ICollidable* Collided(CollisionInfo& info) override;
    void OnTriggerEnter(Collider*) override {}
    void Activate(WeaponActivationType activationType, ICollidable* collidedObject) override;
    void OnTapActivation() override;
    void OnHitActivation() override;

    // For the finishing scene, in which it jumps on its victim and carries him off
    void EnablePreFatalityAnimation();
    void EnableFatalityAnimation();
    RigidBody* SpringJointRoot() { return AnchorBody(springJointRoot); }
    RigidBody* SpringJointSecondRoot() { return AnchorBody(springJointSecondRoot); }

protected:
    void CompleteTemplate() override;
    void OnHit(ICollidable*) override {}
    void OnExplode(ExplodeComponent*) override {}

private:
    void RaccoonAnimation_OnEvent(int32_t track, const EventData* event);
    void Play(const std::string& animation, bool isLooped);
    static RigidBody* AnchorBody(SceneObject* anchor);

    // Can be set in the weapons table
    AssetLink activationEffect, fatalityExplodeEffect, fatalityTrailEffect;
    std::string flyAnimationName = "fly", rocketFlyAnimationName = "rocket_fly";
    std::string preFatalityAnimationName = "jump", fatalityAnimationName = "rocket";

    Ref<SkeletonAnimation> raccoonAnimation;
    Ref<SceneObject> tailTransform, springJointRoot, springJointSecondRoot;
    bool collideWithCharacterWasDone = false;

    REFLECT(Raccoon, activationEffect, fatalityExplodeEffect, fatalityTrailEffect, flyAnimationName,
            rocketFlyAnimationName, preFatalityAnimationName, fatalityAnimationName, raccoonAnimation, tailTransform,
            springJointRoot, springJointSecondRoot)
};
