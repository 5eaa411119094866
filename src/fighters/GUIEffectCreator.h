#pragma once

#include "fighters/EmissionCharacter.h"

#include <map>

class SkeletonAnimation;
struct EventData;

// Beside a fighter's skeleton: makes each of his effects when it is first needed, and switches it by his animations.
// Whoever does something else than wait shows none.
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
