#pragma once

#include <cstdint>
#include <string>

struct EngineSettings
{
    bool hasWindow = true;      // false: only requested pictures are drawn
    bool isWindowHidden = false; // draws into memory, not on the screen
    std::string title = "Overarm";
    int32_t width = 1308, height = 736;
    bool waitsForDisplay = true; // vertical synchronisation
    uint64_t seed = 1;
    std::string preferencesFolder; // empty: kept in memory only
    size_t memoryOfFirstScreen = 0; // bytes to allocate in advance, while the game starts
};

// The order within a frame: input, fixed steps (OnFirstFrame of new components, OnFixedStep, physics, contacts),
// OnFirstFrame, OnFrame, routines, OnAfterFrame, drawing, end-of-frame routines, destruction.
class FrameLoop
{
public:
    static bool Start(const EngineSettings& settings); // false after logging an error
    static void Stop();

    // Runs one frame of `seconds` of real time. More than 0.1 s counts as 0.1 s, so that the game doesn't jump after a
    // delay. Returns false once the game should quit.
    static bool Advance(float seconds);
    // Runs frames until the game quits.
    static void Run();
    static void Quit();

    // Saves the current frame as a PNG file, also without a window. A width or height of 0 means the screen's.
    static bool SavePicture(const std::string& path, int32_t width = 0, int32_t height = 0);
};
