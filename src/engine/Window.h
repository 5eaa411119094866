#pragma once

#include "engine/Event.h"

#include <string>

struct EngineSettings;

// The game's window, or one that only exists in memory.
class Window
{
public:
    // Creates the window, starts Graphics in it and sets Screen to the size that the display allowed. False if that
    // failed, which is reported.
    static bool Open(const EngineSettings& settings);
    static void Close();
    static bool IsOpen(); // false if only OpenForPictures has been called

    // Passes new input to Input, a new size to Screen, and focus and pause to the scene. Call it before
    // Input::BeginFrame. False if the player has closed the window.
    static bool PollEvents();

    // Shows what was drawn; waits for the display if the settings say so.
    static void Present();

    static bool Turn(); // swaps the width and height of the window and Screen; false if that isn't possible
    static float RefreshRate(); // of the window's display, in frames per second
    static bool IsSeen(); // false while the desktop hides or minimises the window
    static bool IsOnDesktop(); // on a real display, not only in memory
    static double LastEventTime(); // unscaled seconds: time of the last input or window event
    static void AwaitEvent(float longest); // seconds

    static inline Event<> OnLowMemory; // the device is short of memory: listeners free what they don't need

private:
    friend class Graphics;
    static bool OpenForPictures(); // without a visible window, for Graphics::ReadPicture
    static bool OpenContext(const EngineSettings& settings, bool isHidden);
};
