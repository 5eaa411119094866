#pragma once

#include <cstdint>

// All time comes from here. Tests and the driver set it.
class Clock
{
public:
    static constexpr float fixedStep = 0.02f; // seconds; pushes are forces that last one step, so it never changes
    static constexpr int maxStepsPerFrame = 5;

    // Scaled seconds stand still while the game is paused.
    static float DeltaTime();
    static float UnscaledDeltaTime();
    static double Time();
    static double UnscaledTime();
    static int64_t FrameNumber();

    static float TimeScale();
    static void SetTimeScale(float scale);
    static void Hold(float unscaledSeconds); // scaled time stands still so long, whatever the scale

    // Wall time in ticks of 100 ns since 1 January of year 1. Frozen and moved by SetNow, it then goes on with
    // unscaled time, so that a test sees the same dates each run.
    static int64_t NowUtc();
    static int64_t NowLocal();
    static void SetNow(int64_t utcTicks);

private:
    friend class FrameLoop;
    static void BeginFrame(float unscaledSeconds);
    static void Reset();
};
