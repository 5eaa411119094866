#pragma once

#include <cstdint>
#include <string>

struct EngineSettings
{
    bool hasWindow = true;      // otherwise nothing is drawn unless a picture is asked for
    bool isWindowHidden = false; // draws into memory: pictures from the driver, the bench's reference
    std::string title = "Overarm";
    int32_t width = 1308, height = 736;
    bool waitsForDisplay = true; // vertical synchronisation
    uint64_t seed = 1;
    std::string preferencesFolder; // empty: kept in memory only
    size_t memoryOfFirstScreen = 0; // bytes, made ready while the game starts
};

// The order of everything in a frame: input, first-frame calls of new components, fixed steps (components, physics,
// contacts), first-frame calls, per-frame calls, routines, after-frame calls, drawing, end-of-frame routines,
// destruction.
class FrameLoop
{
public:
    static bool Start(const EngineSettings& settings); // false after a log line
    static void Stop();

    // One frame that lasts so many seconds of real time, 0.1 at most: after a standstill the game goes on where it was.
    // False once the game is asked to quit.
    static bool Advance(float seconds);
    // Frames at the display's pace until the game quits.
    static void Run();
    static void Quit();

    // The picture of the present frame into a PNG file, also without a window.
    static bool SavePicture(const std::string& path, int32_t width = 0, int32_t height = 0);
};
