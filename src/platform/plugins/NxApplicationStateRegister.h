#pragma once

#include "engine/Event.h"

// Tells when another program covers the game, and when it no longer does.
class NxApplicationStateRegister
{
public:
    static inline Event<bool> OnApplicationEnteredBackground;

    static void Initialize() {}

    // From the plug-in
    static void ApplicationEnteredBackground(bool hasEntered) { OnApplicationEnteredBackground(hasEntered); }
};
