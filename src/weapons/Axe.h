#pragma once

#include "engine/Event.h"
#include "weapons/WeaponGeneral.h"

// Sticks in what it hits, but cuts through a fighter whose health is gone.
class Axe : public WeaponGeneral
{
public:
    static inline Event<Axe*> OnFloor; // raised once, when it stops cutting through bodies

    ICollidable* Collided(CollisionInfo& info) override;
    void DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth) override;
    void SetCollidersEnabled(bool isEnabled) override;
    void OnTriggerEnter(Collider* other) override;

    void ColliderEnable(bool isEnabled);

protected:
    void CutWithWholeBlade(); // for the last blow: all parts but the handle cut through the victim
    virtual void CutThrough(CharacterBase* character, CollisionInfo& info);
    Collider* HeadCollider();
    Collider* HandleCollider(); // none if the weapon has only one collider

private:
    void Settle();

    bool isFatalityWeapon = false;

    REFLECT(Axe)
};
