#pragma once

#include "weapons/EruptingWeapon.h"

// Sticks in a fighter, jolts him up and down, and then throws him off the ground.
class Jackhammer : public EruptingWeapon
{
public:
    void UpdateWeapon(float deltaTime) override;

protected:
    void StuckIn(CharacterBase* character) override;
    void Missed() override { Rest(); }

private:
    void Jolt(int32_t number);
    void Rest();

    // From the weapons table
    int32_t joltFrequency = 0; // jolts per second
    int32_t joltCount = 0;
    float joltForce = 0;

    int32_t currentJoltNumber = 0;
    bool isJolting = false;
    float timer = 0; // seconds since the hit

    REFLECT(Jackhammer, joltFrequency, joltCount, joltForce)
};
