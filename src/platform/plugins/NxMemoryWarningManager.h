#pragma once

#include "engine/Event.h"

// Tells when the device runs short of memory. The game doesn't listen here, but through NativeEventsWrapper.
class NxMemoryWarningManager
{
public:
    static void RegisterMemoryWarning(const Event<>::Handler& handler) { OnMemoryWarning += handler; }
    static void UnregisterMemoryWarning(const Event<>::Handler& handler) { OnMemoryWarning -= handler; }

    // From the plug-in
    static void MemoryWarningCallback() { OnMemoryWarning(); }

private:
    static inline Event<> OnMemoryWarning;
};
