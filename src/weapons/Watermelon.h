#pragma once

#include "weapons/BurstingWeapon.h"

// Bursts on whatever it hits.
class Watermelon : public BurstingWeapon
{
public:
    void OnCreate() override;
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;

private:
    REFLECT(Watermelon)
};
