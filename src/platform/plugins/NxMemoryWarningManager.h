#pragma once

#include "engine/Event.h"

// Raises an event when the device is short of memory. The game uses NativeEventsWrapper instead.
class NxMemoryWarningManager
{
public:
    static void RegisterMemoryWarning(const Event<>::Handler& handler) { OnMemoryWarning += handler; }
    static void UnregisterMemoryWarning(const Event<>::Handler& handler) { OnMemoryWarning -= handler; }

    // Callback for the plug-in
    static void MemoryWarningCallback() { OnMemoryWarning(); }

private:
    static inline Event<> OnMemoryWarning;
};
