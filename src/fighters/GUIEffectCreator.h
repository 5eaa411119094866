#pragma once

#include "fighters/EmissionCharacter.h"

#include <map>

class SkeletonAnimation;
struct EventData;

// Shows a fighter's idle effects while he waits. Each is created when it is first needed. Some are switched on and off
// by events of his animations.
class GUIEffectCreator : public Component
{
public:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override { SwitchOff(); }

private:
    bool IsWaiting() const;
    void AnimationState_OnEvent(int32_t track, const EventData* event);
    void SwitchOff();
    void Switch(IdleEffectPositionType position, bool isOn);

    Ref<SkeletonAnimation> skeletonAnimation;
    bool isShown = false;
    std::map<IdleEffectPositionType, Ref<SceneObject>> effects; // made so far

    REFLECT(GUIEffectCreator)
};
