#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class SkeletonAnimation;

// An object in the scenery that crosses its layer again and again.
class LocationMovingObject : public Component
{
public:
    void Init(float layerWidth);
    void UpdateObject(float deltaTime); // in each frame

    void SetVelocities(Vector3 least, Vector3 greatest) // call before Init
    {
        minVelocity = least;
        maxVelocity = greatest;
    }

private:
    void ChooseVelocity();

    Vector3 minVelocity, maxVelocity; // units/s
    Vector3 velocity;
    float leftPosition = 0, rightPosition = 0;
    bool isMoving = false;
    Ref<SkeletonAnimation> objectAnimation;

    REFLECT(LocationMovingObject, minVelocity, maxVelocity)
};
