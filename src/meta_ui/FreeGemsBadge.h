#pragma once

#include "core/GUITimer.h"
#include "engine/Component.h"

class InterfaceParts;

// A red badge beside the gems counter, shown while the bank has free gems.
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
    GUITimer timer; // until the next free gems

    REFLECT(FreeGemsBadge, badge)
};
