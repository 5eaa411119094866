#pragma once

#include "engine/Event.h"

// Tells when the device runs short of memory. NativeEventsWrapper is what hears of it in this edition.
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
