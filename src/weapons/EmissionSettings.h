#pragma once

#include "engine/Reflect.h"

// How one emitted piece starts. The two devices of an online match exchange it.
struct EmissionSettings
{
    Vector3 emissionPosition;
    float emissionAngle = 0;    // degrees, counter-clockwise from the right
    float emissionVelocity = 0; // units/s

    REFLECT(EmissionSettings, emissionPosition, emissionAngle, emissionVelocity)
};
