#pragma once

#include "weapons/WeaponGeneral.h"

// Rolls along the ground, away from its thrower, and throws fighters in its way into the air.
class TurtleShell : public WeaponGeneral
{
public:
    void PrepareBeforeShoot(Character* shootCharacter) override;
    void UpdateWeapon(float deltaTime) override;
    void OnCollisionEnter(const Collision& collision) override;
    void OnCollisionStay(const Collision& collision) override;
    void OnTriggerEnter(Collider* other) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void OnHitActivation() override;
    void Disabled(bool forced) override;
    void OnDestroy() override;

    bool IsRollSoundPlaying() const { return isRollSoundPlaying; }
    void SetIsRollSoundPlaying(bool value);

protected:
    void CompleteTemplate() override;
    void UpdatePhysicalWeapon(float deltaTime) override;

private:
    void Bowl(Character* character, CollisionInfo& info);

    // From the weapons table, except mainCollider
    float groundSpeed = 0;  // units/s
    float liftPosition = 0; // units: the highest ledge that it rolls over
    Ref<Collider> mainCollider;

    Ref<Character> currentCharacter; // the thrower
    bool isActivate = false;         // it rolls
    float direction = 0;             // 1: right, -1: left
    bool isRollSoundPlaying = false;
    float timeAboveGround = 0; // seconds

    REFLECT(TurtleShell, groundSpeed, liftPosition, mainCollider)
};
