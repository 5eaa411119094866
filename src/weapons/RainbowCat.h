#pragma once

#include "weapons/Mjolnir.h"

// A tap doubles its speed and it flies straight on. It bounces off the ground a few times, and bursts on a fighter.
class RainbowCat : public Mjolnir
{
public:
    void SetIsWeaponVisible(bool value) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void OnTriggerEnter(Collider*) override {}
    void Activate(WeaponActivationType activationType, ICollidable* collidedObject) override;
    void OnTapActivation() override;
    void OnHitActivation() override;

protected:
    void OnHit(ICollidable*) override {}
    void OnExplode(ExplodeComponent*) override {}
    virtual void CreateSoundPlay();
    virtual void ExplosionSoundPlay();

private:
    int32_t reboundQuantity = 0; // from the weapons table: hits until it bursts anywhere

    int32_t currentReboundQuantity = 0;
    bool collideWithCharacterWasDone = false;

    REFLECT(RainbowCat, reboundQuantity)
};
