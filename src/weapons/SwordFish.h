#pragma once

#include "weapons/WeaponGeneral.h"

// Skips off the ground like a flat stone while it is fast; nose down it sticks.
class SwordFish : public WeaponGeneral
{
public:
    void OnCollisionEnter(const Collision& collision) override;
    void OnCollisionExit(const Collision&) override { isCollided = false; }

private:
    bool IsNoseDown() const;
    void Skip(const Collision& collision);

    // From the weapons table
    float deltaAngle = 0;                     // degrees to either side of straight down that count as nose down
    float minYVelosity = 0, minXVelosity = 0; // units/s, to skip

    bool isCollided = false; // still touching what it skipped off

    REFLECT(SwordFish, deltaAngle, minYVelosity, minXVelosity)
};
