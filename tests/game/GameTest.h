#pragma once

#include "core/CharacterNameType.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Screen.h"
#include "screens/TutorialManager.h"
#include "session/StartGame.h"
#include "ui/GUIButton.h"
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
    static void StartInMenu(const EngineSettings& settings = {.hasWindow = false, .seed = 3})
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame(settings));
        Run(0.1f);
        AwaitScreen();
    }
    // The same, already in EnterMatch's match.
    static void StartInMatch()
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 3}));
        Run(0.1f);
        EnterMatch();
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

    // The one against the computer that most tests play.
    static void EnterMatch()
    {
        StartDuel(CharacterNameType::Lumberjack, CharacterNameType::Shark);
        AwaitScreen();
    }

    // One that is shown, by its caption.
    static GUIButton* ButtonIn(const SceneObject* whole, std::string_view caption)
    {
        for (GUIButton* button : whole->GetAllInChildren<GUIButton>())
            if (button->Owner()->Name() == caption)
                return button;
        return nullptr;
    }

    static void Run(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Clock::fixedStep)
            FrameLoop::Advance(Clock::fixedStep);
    }

    // And waits for what it closes.
    static void PressBack()
    {
        Input::AddKey(Key::Escape, true);
        FrameLoop::Advance(Clock::fixedStep);
        Input::AddKey(Key::Escape, false);
        Run(0.5f);
        AwaitScreen();
    }
};
