#pragma once

#include "weapons/WeaponGeneral.h"

// Sticks in a fighter, and a moment later throws him up. The turn waits for that.
class EruptingWeapon : public WeaponGeneral
{
public:
    ICollidable* Collided(CollisionInfo& info) override;

protected:
    virtual void StuckIn(CharacterBase* character) = 0;
    virtual void Missed() {}
    void Erupt(bool isFatalityStartedWithDelay = false, float fatalityDelay = 0);
    void Release() { eruption.End(); }

    // From the weapons table
    float forceFountain = 0; // 1 gives the victim's trunk up to 600 units/s
    float minForceFountain = 0;
    float damageFountain = 0;
    float radiusFountain = 0; // units
    float activationTimer = 0; // seconds from the hit

    Ref<CharacterBase> currentCharacter; // the fighter in whom it sticks

private:
    PendingAction eruption;

    REFLECT(EruptingWeapon, forceFountain, minForceFountain, damageFountain, radiusFountain, activationTimer)
};
