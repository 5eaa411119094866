#pragma once

#include "engine/Reflect.h"

#include <span>
#include <vector>

ENUM(TouchPhase, Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4)

struct Touch
{
    int32_t fingerId = 0;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position; // window pixels from the bottom left
    bool isTaken = false; // the interface has it: the game leaves it alone
};

ENUM(Key, Escape, Left, Right, Up, Down, Space, Enter)

// Touches and keys of this frame. The left mouse button is a finger; Escape is the device's back key. The driver and
// tests put touches in by the same door as the window.
class Input
{
public:
    static std::span<const Touch> Touches();
    // The interface sees each touch first. What it takes stays its own until the finger is lifted.
    static void Take(int32_t fingerId);
    static bool IsKeyDown(Key key);  // held
    static bool WasKeyPressed(Key key); // went down in this frame
    static Vector2 MousePosition();
    static bool IsMouseButtonDown(int32_t button); // 0 left, 1 right, 2 middle
    static float Wheel();

    // From the window or a test, for the next frame.
    static void AddTouch(int32_t fingerId, TouchPhase phase, Vector2 position);
    static void AddKey(Key key, bool isDown);
    static void MoveMouse(Vector2 position);
    static void AddMouseButton(int32_t button, bool isDown);
    static void AddWheel(float steps);
    static void BeginFrame();
    static void Reset();
};
