#pragma once

#include "meta_ui/EmissionCharacter.h"

#include <map>

class SkeletonAnimation;
struct EventData;

// Beside a fighter's skeleton: makes each of his effects when it is first needed, and switches it by his animations.
class GUIEffectCreator : public Component
{
public:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { SwitchOff(); }

private:
    void AnimationState_OnStart(int32_t track);
    void AnimationState_OnEvent(int32_t track, const EventData* event);
    void SwitchOff();
    void Switch(IdleEffectPositionType position, bool isOn);

    Ref<SkeletonAnimation> skeletonAnimation;
    std::map<IdleEffectPositionType, Ref<SceneObject>> effects; // made so far

    REFLECT(GUIEffectCreator)
};
