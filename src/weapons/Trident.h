#pragma once

#include "core/WeaponType.h"
#include "weapons/EruptingWeapon.h"

// A fountain rises under whoever it sticks in.
class Trident : public EruptingWeapon
{
public:
    void UpdateWeapon(float deltaTime) override;
    void OnHitActivation() override { isTimerActivate = true; }

protected:
    void StuckIn(CharacterBase* character) override;

private:
    void RaiseFountain();
    bool IsUpgraded() const { return weaponType == ::WeaponType::TridentUpgrade; }

    // From the weapons table
    float timeFountain = 0;  // seconds
    float fatalityDelay = 2; // seconds after an upgraded fountain

    bool isTimerActivate = false; // the countdown runs
    bool isActivate = false;      // the fountain does
    float currentTime = 0;        // seconds left of either

    REFLECT(Trident, timeFountain, fatalityDelay)
};
