#pragma once

#include "engine/Component.h"

class EffectSpawner;
class SkeletonAnimation;
struct EventData;

// A vehicle that drives to and fro in the scenery. Events in its animation start and stop the dust behind the wheels.
class LunarRover : public Component
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;

private:
    void Animation_OnEvent(int32_t track, const EventData* event);
    void RaiseDust(bool isLeft, bool isRight);

    // Template values
    Ref<EffectSpawner> dustEffectSpawnerLeft, dustEffectSpawnerRight;
    Ref<SkeletonAnimation> lunarRoverAnimation;

    REFLECT(LunarRover, dustEffectSpawnerLeft, dustEffectSpawnerRight, lunarRoverAnimation)
};
