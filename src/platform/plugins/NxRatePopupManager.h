#pragma once

// The device's own question how the player likes the game.
class NxRatePopupManager
{
public:
    static bool IsAvalaiblePopUp() { return false; }
    static void ShowPopUp() {}
};
