#pragma once

#include "engine/FrameLoop.h"
#include "engine/Maths.h"

#include <functional>
#include <string_view>

class Collider;
class SceneObject;

// Plays the game as a player would: time passes in equal frames, and one finger touches the picture. Points are pixels
// of the 1308 x 736 picture from its top left, whatever the screen's real size.
class Driver
{
public:
    struct Player
    {
        bool isNew = false;            // has to learn it all
        bool seesFirstPicture = false; // as the program begins
        bool playsOnline = false;      // through the service on this machine, in whose time the frames then pass
    };
    static void Start(const EngineSettings& settings, float framesPerSecond, Player player);
    static void Stop();
    static bool IsRunning();
    static bool IsGameThere(); // with its managers: whoever asks for them earlier makes others
    static bool HasQuit(); // after Stop: no more commands are to come

    static void AdvanceFrame();
    static void SetFrameListener(std::function<void()> listener); // after each frame
    static void Run(float seconds); // of the game's unscaled time

    static void AwaitScreen(); // until one that was asked for has come and takes touches

    static double ComputedTime(); // milliseconds that this thread has worked: what else the machine does doesn't count

    static bool IsTouching();
    static void PutFinger(Vector2 point);
    static void MoveFinger(Vector2 offset, float seconds); // evenly
    static void LiftFinger();

    static bool Tap(const Collider& item); // in its middle, through the camera that shows it; false if none does
    static bool IsCalled(const SceneObject& object, std::string_view path); // "Name" or "Parent/Name"
    // An object called so, with a collider.
    static void PressButton(std::string_view name);
    static void PressButton(const SceneObject& button);
    static Vector2 ScreenPointOf(const Collider& collider); // its middle, as Input counts
};
