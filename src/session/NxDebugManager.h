#pragma once

#include "core/SingletonComponent.h"

// Shows figures in the debug overlay: frames per second, memory and version. Below them are buttons that test the
// advertising networks.
class NxDebugManager : public SingletonComponent<NxDebugManager>
{
public:
    void OnEnable() override;

private:
    void CustomGUI_OnDebugGUI();

    bool isNeedToShow = true; // template value

    REFLECT_IN_SOURCE(NxDebugManager)
};
