#pragma once

#include "engine/Routine.h"
#include "weapons/WeaponGeneral.h"

// Spills its contents if the ground is the first thing that it hits.
class TrashCan : public WeaponGeneral
{
public:
    void OnCollisionEnter(const Collision& collision) override;
    void EmitObjects() override; // the can itself rolls on

private:
    Routine LeaveWithCamera(float delay);

    // From the weapons table
    float secondsCameraMove = 1;
    float weaponsEmissionPosition = 30; // units above the can

    bool isFirstCollision = false; // it has touched something

    REFLECT(TrashCan, secondsCameraMove, weaponsEmissionPosition)
};
