#pragma once

#include "engine/Component.h"

class EffectSpawner;
class SkeletonAnimation;
struct EventData;

// Drives to and fro in the scenery. Its animation says when the wheels raise dust.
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
