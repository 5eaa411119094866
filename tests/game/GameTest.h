#pragma once

#include "EngineTest.h"
#include "core/CharacterNameType.h"
#include "engine/Input.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "screens/TutorialManager.h"
#include "session/StartGame.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"

#include <algorithm>

// The whole game, on a clock that the test drives.
class GameTest : public EngineTest
{
protected:
    void SetUp() override {} // tests start the game themselves

    static void StartTheGame(const EngineSettings& settings)
    {
        TutorialManager::AreLessonsOn = false;
        ASSERT_NO_FATAL_FAILURE(Start(settings));
        StartGame();
    }
    static void StartInMenu(const EngineSettings& settings = {.hasWindow = false, .seed = 3})
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame(settings));
        Run(0.1f);
        AwaitScreen();
    }
    static void StartInMatch()
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 3}));
        Run(0.1f);
        EnterMatch();
    }

    // Waits until the new screen takes touches.
    static void AwaitScreen()
    {
        for (int frame = 0; frame < 1000 && GUIScreenManager::Instance()->IsSwitching(); frame++)
            FrameLoop::Advance(Clock::fixedStep);
        ASSERT_FALSE(GUIScreenManager::Instance()->IsSwitching());
    }

    // Enters a match against the computer.
    static void EnterMatch()
    {
        StartDuel(CharacterNameType::Lumberjack, CharacterNameType::Shark);
        AwaitScreen();
    }

    static PopupType ShownPopup()
    {
        const GUIPopup* popup = GUIPopupManager::Instance()->ActivePopup();
        return popup ? popup->TypePopup() : PopupType::None;
    }

    // Finds a visible button by its object's name; null if there is none.
    static GUIButton* ButtonIn(const SceneObject* whole, std::string_view caption)
    {
        for (GUIButton* button : whole->GetAllInChildren<GUIButton>())
            if (button->Owner()->Name() == caption)
                return button;
        return nullptr;
    }

    static bool IsWritten(std::string_view words) // on the present screen; translated texts are found by key
    {
        return IsWritten(words, GUIScreenManager::Instance()->CurrentActiveScreen()->Owner());
    }
    static bool IsWritten(std::string_view words, const SceneObject* whole)
    {
        const auto texts = whole->GetAllInChildren<FlatTextMesh>();
        return std::ranges::any_of(texts, [=](const FlatTextMesh* text) { return text->Data().text == words; });
    }

    static int64_t CountPictures(std::string_view region) // on the present screen
    {
        return CountPictures(region, GUIScreenManager::Instance()->CurrentActiveScreen()->Owner());
    }
    static int64_t CountPictures(std::string_view region, const SceneObject* whole)
    {
        const auto pictures = whole->GetAllInChildren<FlatSprite>();
        return std::ranges::count_if(pictures, [=](const FlatSprite* picture) {
            return picture->Region() && picture->Region()->name == region;
        });
    }

    static void TapAt(Vector2 place) // window pixels from the bottom left
    {
        Input::AddTouch(1, TouchPhase::Began, place);
        Input::AddTouch(1, TouchPhase::Ended, place);
        Run(0.1f);
    }

    // Also waits until the screen or popup has changed.
    static void PressBack()
    {
        Input::AddKey(Key::Escape, true);
        FrameLoop::Advance(Clock::fixedStep);
        Input::AddKey(Key::Escape, false);
        Run(0.5f);
        AwaitScreen();
    }
};
