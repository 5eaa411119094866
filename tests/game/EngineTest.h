#pragma once

#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Screen.h"

#include <functional>
#include <gtest/gtest.h>

// The engine without a window and without the game, on a clock that the test drives.
class EngineTest : public testing::Test
{
protected:
    void SetUp() override { Start({.hasWindow = false}); }
    void TearDown() override
    {
        FrameLoop::Stop();
        Log::SetListener(nullptr);
        Screen::Resize(1308, 736);
    }

    static void Start(const EngineSettings& settings)
    {
        Log::SetQuiet(true);
        ASSERT_TRUE(FrameLoop::Start(settings));
    }

    static void Advance(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            FrameLoop::Advance(Clock::fixedStep);
    }
    static void Run(float seconds) // rounded up to whole frames
    {
        for (float passed = 0; passed < seconds; passed += Clock::fixedStep)
            Advance();
    }

    // Runs until the condition is true. Returns false if it is still false after `longest` seconds.
    static bool RunUntil(const std::function<bool()>& isTrue, float longest = 60)
    {
        for (float passed = 0; passed < longest && !isTrue(); passed += Clock::fixedStep)
            Advance();
        return isTrue();
    }
};
