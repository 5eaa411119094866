#pragma once

#include "core/CustomGUI.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Input.h"
#include "engine/Scene.h"
#include "engine/Text.h"

#include <gtest/gtest.h>

// Draws the panels of the debug overlay.
struct DebugOverlay : Component
{
    void OnAfterFrame() override { CustomGUI::OnDebugGUI(); }
    REFLECT(DebugOverlay)
};

// Taps the debug button with this caption, which must be shown.
inline void PressDebugButton(std::string_view caption)
{
    FrameLoop::Advance(Clock::fixedStep); // draws the button
    const auto texts = Scene::FindAll<Text>();
    const auto found = std::ranges::find_if(texts, [caption](const Text* text) { return text->text == caption; });
    ASSERT_NE(found, texts.end()) << caption;
    const Vector2 middle = (*found)->GetTransform()->Position().XY();
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
    {
        Input::AddTouch(1, phase, middle);
        FrameLoop::Advance(Clock::fixedStep);
    }
}
