#pragma once

#include "weapons/WeaponGeneral.h"

// Bursts on whatever it hits.
class Watermelon : public WeaponGeneral
{
public:
    void OnCreate() override;
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;

private:
    REFLECT(Watermelon)
};
