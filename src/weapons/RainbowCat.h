#pragma once

#include "weapons/Mjolnir.h"

// Explodes on a fighter, or at the latest after a few bounces. A tap sends it straight on at twice its speed.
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
    int32_t reboundQuantity = 0; // from the weapons table: it explodes after this many hits at the latest

    int32_t currentReboundQuantity = 0;
    bool collideWithCharacterWasDone = false;

    REFLECT(RainbowCat, reboundQuantity)
};
