#pragma once

#include "engine/FrameLoop.h"
#include "engine/Maths.h"

#include <functional>
#include <string_view>

// Plays the game as a player would: time passes in equal frames, and one finger touches the picture. Points are pixels
// of the 1308 x 736 picture from its top left, whatever the screen's real size.
class Driver
{
public:
    static void Start(const EngineSettings& settings, float framesPerSecond, bool isPlayerNew = false);
    static void Stop();
    static bool IsRunning();
    static bool HasQuit(); // after Stop: no more commands are to come

    static void AdvanceFrame();
    static void SetFrameListener(std::function<void()> listener); // after each frame
    static void Run(float seconds); // of the game's unscaled time

    static void AwaitScreen(); // until one that was asked for has come and takes touches

    static bool IsTouching();
    static void PutFinger(Vector2 point);
    static void MoveFinger(Vector2 offset, float seconds); // evenly
    static void LiftFinger();

    // Touches the middle of a button: an object of that name (or "Parent/Name") with a collider, through the camera
    // that shows it.
    static void PressButton(std::string_view name);
};
