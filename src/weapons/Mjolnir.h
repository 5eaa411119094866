#pragma once

#include "weapons/WeaponGeneral.h"

class ExplodeComponent;
class PeriodicalDamage;

// The thrown hammer. A tap drops it straight down: it passes through whoever is in its way, hits the ground and gives
// everybody nearby an electric shock. Also the base of weapons whose tap does something else.
class Mjolnir : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;
    void OnTriggerEnter(Collider* other) override;
    void OnTapActivation() override;
    void OnHitActivation() override;

    PeriodicalDamage* PeriodicalElectricity(); // not used at present

protected:
    virtual void OnHit(ICollidable* collidedObject);
    virtual void OnExplode(ExplodeComponent* explosion);
    Collider* HeadCollider();

    bool destroyByExplode = false; // from the weapons table

private:
    void StandInGround();

    bool explodeDamageWasDone = false, isCharacterCollided = false;
    Ref<PeriodicalDamage> periodicalElectricity;

    REFLECT_IN_SOURCE(Mjolnir)
};
