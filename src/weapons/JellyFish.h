#pragma once

#include "weapons/WeaponGeneral.h"

// Holds on to a fighter and shocks it until it bursts. On the ground it falls apart into its young.
class JellyFish : public WeaponGeneral
{
public:
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;
    void EmitObjects() override;

private:
    void Burst();

    // From the weapons table
    float reflectionSpeed = 0;   // units/s of its young
    bool isExplodeByHit = false; // on the ground
    std::string destroySound;

    float jellyLifeTime = 0; // seconds since it holds on
    bool isBurst = false;

    REFLECT(JellyFish, reflectionSpeed, isExplodeByHit, destroySound)
};
