#pragma once

#include "engine/Event.h"

// Raises an event when a phone sends the game to the background or brings it back.
class NxApplicationStateRegister
{
public:
    static inline Event<bool> OnApplicationEnteredBackground;

    static void Initialize() {}

    // Callback for the plug-in
    static void ApplicationEnteredBackground(bool hasEntered) { OnApplicationEnteredBackground(hasEntered); }
};
