#pragma once

#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Screen.h"
#include "screens/TutorialManager.h"
#include "session/StartGame.h"
#include "ui/GUIScreenManager.h"

#include <gtest/gtest.h>

// The whole game without a window, on a clock that the test drives.
class GameTest : public testing::Test
{
protected:
    static void StartTheGame(const EngineSettings& settings)
    {
        Log::SetQuiet(true);
        TutorialManager::AreLessonsOn = false;
        ASSERT_TRUE(FrameLoop::Start(settings));
        StartGame();
    }
    void TearDown() override
    {
        FrameLoop::Stop();
        Screen::Resize(1308, 736);
    }

    // Until the screen that was asked for takes touches.
    static void AwaitScreen()
    {
        for (int frame = 0; frame < 1000 && GUIScreenManager::Instance()->IsSwitching(); frame++)
            FrameLoop::Advance(Clock::fixedStep);
        ASSERT_FALSE(GUIScreenManager::Instance()->IsSwitching());
    }

    static void Run(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Clock::fixedStep)
            FrameLoop::Advance(Clock::fixedStep);
    }
};
