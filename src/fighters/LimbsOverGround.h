#pragma once

#include "engine/Routine.h"

class Location;
class SkeletonAnimation;

// Keeps the limbs of a fighter above the ground while he stands up. The blend from his lying pose into the animation
// may turn an arm or a leg through the ground. The limb then bends and slides along the ground instead.
class LimbsOverGround : public Component
{
public:
    static void Keep(SkeletonAnimation& figure, Location& location, float duration); // seconds

    void OnDestroy() override;

private:
    Routine EndAfter(float duration);
    void SkeletonAnimation_OnWorldUpdated(SkeletonAnimation* figure);

    Ref<SkeletonAnimation> figure;
    Ref<Location> location;

    REFLECT(LimbsOverGround)
};
