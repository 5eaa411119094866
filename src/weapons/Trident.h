#pragma once

#include "core/WeaponType.h"
#include "weapons/EruptingWeapon.h"

// Makes a fountain rise under the fighter in whom it is stuck.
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
    float fatalityDelay = 2; // seconds from the fountain to the finishing scene

    bool isTimerActivate = false; // the countdown to the fountain runs
    bool isActivate = false;      // the fountain runs
    float currentTime = 0;        // seconds left of the countdown or the fountain

    REFLECT(Trident, timeFountain, fatalityDelay)
};
