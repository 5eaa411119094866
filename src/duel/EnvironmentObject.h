#pragma once

#include "engine/Component.h"
#include "engine/Skeleton.h"

// A small thing that lives in the scenery. The location advances it.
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
