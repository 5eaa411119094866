#pragma once

#include "engine/Event.h"

#include <string>

struct EngineSettings;

// The game's window, or a hidden one that draws into memory. The frame loop calls these in the order Open, then each
// frame PollEvents, Graphics::DrawFrame, Present, and at last Close.
class Window
{
public:
    // Makes the window and starts Graphics in it; sets Screen's size to what the display gave. False after a log line.
    static bool Open(const EngineSettings& settings);
    static void Close();
    static bool IsOpen(); // a context that was made for pictures alone doesn't count

    // Before Input::BeginFrame: hands touches, keys and the wheel to Input, a new size to Screen, and focus and pause
    // to the scene. False once the player has closed the window.
    static bool PollEvents();

    // Shows what was drawn; waits for the display if the settings say so.
    static void Present();

    static bool Turn(); // upright or back again; false if the display gives it no room. Screen's size follows
    static float RefreshRate(); // of its display, a second
    static bool IsSeen(); // not minimised or hidden
    static bool IsOnDesktop(); // rather than in memory
    static double LastEventTime(); // unscaled seconds: when the player last did something
    static void AwaitEvent(float longest); // seconds

    static inline Event<> OnLowMemory; // the device is running out: what isn't needed now may go

private:
    friend class Graphics;
    static bool OpenForPictures(); // a context without a window, until Close
    static bool OpenContext(const EngineSettings& settings, bool isHidden);
};
