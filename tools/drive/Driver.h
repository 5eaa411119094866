#pragma once

#include "engine/FrameLoop.h"
#include "engine/Maths.h"

#include <functional>
#include <string_view>

class Collider;
class SceneObject;

// Plays the game with one simulated finger, in frames of equal length. Points are pixels of a 1308 x 736 picture from
// its top left, whatever the window's real size.
class Driver
{
public:
    struct Player
    {
        bool isNew = false;            // gets the lessons of a new player
        bool seesFirstPicture = false; // starts with the loading screen
        bool playsOnline = false;      // through a server on this machine; frames then pass in real time
    };
    static void Start(const EngineSettings& settings, float framesPerSecond, Player player);
    static void Stop();
    static bool IsRunning();
    // Whether the managers exist. Until then, don't call their Instance(): it would create one too early.
    static bool IsGameThere();
    static bool HasQuit(); // true after Stop: no more commands are read

    static void AdvanceFrame();
    static void SetFrameListener(std::function<void()> listener); // called after each frame
    static void Run(float seconds); // of the game's unscaled time

    static void AwaitScreen(); // lets the game run until a change to another screen has ended

    static double ComputedTime(); // milliseconds of this thread's CPU time, which other programs don't increase

    static bool IsTouching();
    static void PutFinger(Vector2 point);
    static void MoveFinger(Vector2 offset, float seconds); // at an even speed
    static void LiftFinger();

    static bool Tap(const Collider& item); // touches its middle; false if no camera shows it
    static bool IsCalled(const SceneObject& object, std::string_view path); // "Name" or "Parent/Name"
    // Touches the active object with this name (see IsCalled) that has a collider.
    static void PressButton(std::string_view name);
    static void PressButton(const SceneObject& button);
    static Vector2 ScreenPointOf(const Collider& collider); // its middle, in window pixels from the bottom left
};
