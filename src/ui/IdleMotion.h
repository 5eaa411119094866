#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

// Animates a part of the interface endlessly, even in a pause. For example, green buttons swell now and then.
class IdleMotion : public Component
{
public:
    void OnCreate() override;
    void OnFrame() override;

    // Template values
    float turnSpeed = 0; // degrees/s, clockwise
    float bobHeight = 0, bobTime = 1.2f;
    float hopHeight = 0, hopTime = 0.4f, hopEvery = 4;
    float swayWidth = 0; // to each side; a full cycle takes bobTime
    float swelling = 0, swellTime = 0.6f, swellEvery = 2.5f; // swelling: 0.1 makes the part 10 % larger

private:
    Vector3 place, scale;
    float time = 0;

    REFLECT_IN_SOURCE(IdleMotion)
};
