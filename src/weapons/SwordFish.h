#pragma once

#include "weapons/WeaponGeneral.h"

// Bounces off the ground while it is fast, and sticks if it lands nose first.
class SwordFish : public WeaponGeneral
{
public:
    void OnCollisionEnter(const Collision& collision) override;
    void OnCollisionExit(const Collision&) override { isCollided = false; }

private:
    bool IsNoseDown() const;
    void Skip(const Collision& collision);

    // From the weapons table
    float deltaAngle = 0;                     // degrees from straight down at which it still sticks
    float minYVelosity = 0, minXVelosity = 0; // units/s that it needs to bounce

    bool isCollided = false; // still touches the ground after a bounce

    REFLECT(SwordFish, deltaAngle, minYVelosity, minXVelosity)
};
