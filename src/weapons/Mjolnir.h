#pragma once

#include "weapons/WeaponGeneral.h"

class ExplodeComponent;
class PeriodicalDamage;

// The thrown hammer. A tap drops it straight down: it passes through whoever is in its way, strikes the ground and
// shocks all around. Also the base of other weapons whose tap and hit do something else.
class Mjolnir : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void OnTriggerEnter(Collider* other) override;
    void OnTapActivation() override;
    void OnHitActivation() override;

    PeriodicalDamage* PeriodicalElectricity(); // its own, made at the first call; nothing in the game asks for it

protected:
    virtual void OnHit(ICollidable* collidedObject);
    virtual void OnExplode(ExplodeComponent* explosion);
    Collider* HeadCollider();

    bool destroyByExplode = false; // from the weapons table

private:
    bool explodeDamageWasDone = false, isCharacterCollided = false;
    Ref<PeriodicalDamage> periodicalElectricity;

    REFLECT_IN_SOURCE(Mjolnir)
};
