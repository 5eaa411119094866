#pragma once

#include "weapons/WeaponGeneral.h"

// Giggles on its way, and explodes on whatever it hits.
class JokerGrenade : public WeaponGeneral
{
public:
    void Shoot() override;
    ICollidable* Collided(CollisionInfo& info) override;

    bool DisableExplode() const { return disableExplode; }
    void SetDisableExplode(bool value) { disableExplode = value; } // its finishing scene needs it whole

private:
    bool disableExplode = false;

    REFLECT(JokerGrenade)
};
