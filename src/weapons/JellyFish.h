#pragma once

#include "weapons/WeaponGeneral.h"

// Holds on to a fighter and shocks him until it bursts. On the ground it splits into small jellyfish.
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
    float reflectionSpeed = 0;   // units/s of the small jellyfish
    bool isExplodeByHit = false; // true: bursts on the ground instead of splitting
    std::string destroySound;

    float jellyLifeTime = 0; // seconds since it began to hold on
    bool isBurst = false;

    REFLECT(JellyFish, reflectionSpeed, isExplodeByHit, destroySound)
};
