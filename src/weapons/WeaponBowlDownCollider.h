#pragma once

#include "weapons/WeaponCollider.h"

// Pushes what it hits.
class WeaponBowlDownCollider : public WeaponCollider, public IStriking
{
public:
    void OnCollide(WeaponGeneral* weapon, CollisionInfo& info, ICollidable* collidedObject) override;

    float CollisionForce() const override { return collisionForce; }
    void SetCollisionForce(float value) { collisionForce = value; }

protected:
    virtual bool ShowsHitOn(ICollidable* collidedObject) const { return IsLiving(collidedObject); }

private:
    float collisionForce = 0; // units/s; a fighter gains at most 0.8 of that

    REFLECT(WeaponBowlDownCollider, collisionForce)
};
