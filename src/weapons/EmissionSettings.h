#pragma once

#include "engine/Reflect.h"

// How one emitted piece starts. In an online match, the main device sends it to the other.
struct EmissionSettings
{
    Vector3 emissionPosition;
    float emissionAngle = 0;    // degrees, counter-clockwise from the right
    float emissionVelocity = 0; // units/s

    REFLECT(EmissionSettings, emissionPosition, emissionAngle, emissionVelocity)
};
