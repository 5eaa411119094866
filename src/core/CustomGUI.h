#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

// The debug overlay: four fingers, or the right mouse button, switch it on and off. It holds what could spoil a
// player's progress, so it answers only where the settings file allows debugging.
class CustomGUI : public SingletonComponent<CustomGUI>
{
public:
    static inline Event<> OnDebugGUI; // each frame while it is on: panels draw their buttons
    static bool NeedShowDebugGUI() { return needShowDebugGUI; }

    void OnFrame() override;
    void OnAfterFrame() override;

private:
    static inline bool needShowDebugGUI = false;
    static inline bool needShowDebugSwitch = false; // the gesture goes on: it counts once

    REFLECT_IN_SOURCE(CustomGUI)
};
