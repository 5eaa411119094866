#pragma once

#include "engine/Component.h"
#include "engine/Skeleton.h"

// A small animated object in the scenery, which the location updates.
class EnvironmentObject : public Component
{
public:
    void OnCreate() override;
    virtual void StartEnvironment();
    virtual void UpdateEnvironment(float deltaTime);

protected:
    Ref<SkeletonAnimation> animationEnvironment;
    REFLECT(EnvironmentObject, animationEnvironment)
};
