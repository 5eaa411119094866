#pragma once

#include "weapons/WeaponBowlDownCollider.h"

// Shows no hit effect for the last blow, since the finishing scene shows its own.
class WeaponBowlDownExceptFatalityCollider : public WeaponBowlDownCollider
{
protected:
    bool ShowsHitOn(ICollidable* collidedObject) const override;

private:
    REFLECT(WeaponBowlDownExceptFatalityCollider)
};
