#pragma once

#include "engine/Routine.h"

class Location;
class SkeletonAnimation;

// Who gets up passes from the pose in which he lay into an animation. On the shortest way there an arm or a leg may
// turn through the ground: it bends and slides along it instead.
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
