#pragma once

#include "engine/Component.h"

// Throws a loose body part up with a random velocity.
class BodyPartVelocitySetter : public Component
{
public:
    void OnFirstFrame() override;

private:
    float velocityMinX = -500, velocityMaxX = 500, velocityMinY = 400, velocityMaxY = 500; // units/s
    float angleVelocity = 20; // radians/s

    REFLECT(BodyPartVelocitySetter, velocityMinX, velocityMaxX, velocityMinY, velocityMaxY, angleVelocity)
};
