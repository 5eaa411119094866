#pragma once

// The device's own popup that asks the player to rate the game. It is never available.
class NxRatePopupManager
{
public:
    static bool IsAvalaiblePopUp() { return false; }
    static void ShowPopUp() {}
};
