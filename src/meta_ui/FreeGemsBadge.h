#pragma once

#include "core/GUITimer.h"
#include "engine/Component.h"

class InterfaceParts;

// A red mark beside the way to the bank, as long as free gems wait there.
class FreeGemsBadge : public Component
{
public:
    static void AddTo(InterfaceParts& ui);

    void OnEnable() override;
    void OnFrame() override;

private:
    void Update();
    void Timer_OnTimerChanged(int32_t secondsLeft);

    Ref<SceneObject> badge;
    GUITimer timer; // until the next ones

    REFLECT(FreeGemsBadge, badge)
};
