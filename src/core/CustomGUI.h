#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"

// The debug overlay: four fingers, or the right mouse button, switch it on and off. Its buttons can spoil a player's
// progress, so it only opens if GameSettings.csv allows debugging.
class CustomGUI : public SingletonComponent<CustomGUI>
{
public:
    static inline Event<> OnDebugGUI; // sent each frame while the overlay is on: listeners show their buttons
    static bool NeedShowDebugGUI() { return needShowDebugGUI; }

    void OnFrame() override;
    void OnAfterFrame() override;

private:
    static inline bool needShowDebugGUI = false;
    static inline bool needShowDebugSwitch = false; // true while the fingers or the mouse button stay down

    REFLECT_IN_SOURCE(CustomGUI)
};
