#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

// What moves by itself while nobody touches it: rays turn, heaps bob, the button that leads on swells. In a pause too.
class IdleMotion : public Component
{
public:
    void OnCreate() override;
    void OnFrame() override;

    // Template values
    float turnSpeed = 0; // degrees/s, clockwise
    float bobHeight = 0, bobTime = 1.2f;
    float hopHeight = 0, hopTime = 0.4f, hopEvery = 4;
    float swayWidth = 0; // to both sides, as often as it bobs
    float swelling = 0, swellTime = 0.6f, swellEvery = 2.5f; // share of the size; seconds

private:
    Vector3 place, scale;
    float time = 0;

    REFLECT_IN_SOURCE(IdleMotion)
};
