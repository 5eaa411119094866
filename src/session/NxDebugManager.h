#pragma once

#include "core/SingletonComponent.h"

// The overlay's figures: frames a second, memory, version. Below them, buttons that try each advertising network.
class NxDebugManager : public SingletonComponent<NxDebugManager>
{
public:
    void OnEnable() override;

private:
    void CustomGUI_OnDebugGUI();

    bool isNeedToShow = true; // template value

    REFLECT_IN_SOURCE(NxDebugManager)
};
