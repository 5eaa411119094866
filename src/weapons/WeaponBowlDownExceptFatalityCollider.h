#pragma once

#include "weapons/WeaponBowlDownCollider.h"

// Leaves the picture of the last blow to the finishing scene.
class WeaponBowlDownExceptFatalityCollider : public WeaponBowlDownCollider
{
protected:
    bool ShowsHitOn(ICollidable* collidedObject) const override;

private:
    REFLECT(WeaponBowlDownExceptFatalityCollider)
};
