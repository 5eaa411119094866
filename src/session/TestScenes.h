#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Character;
class LineRenderer;
class SoundSource;
class Texture;

// Components that a developer adds to a scene for a test. The game itself never adds them.

// Makes one cut in every body part of its fighters.
class TestScene : public Component
{
public:
    void OnFirstFrame() override;

    std::vector<Ref<Character>> chrs;

private:
    REFLECT(TestScene, chrs)
};

// Plays music, and a sound over it with each tap. The fifth tap starts the game.
class TestMusic : public Component
{
public:
    void OnFirstFrame() override;
    void OnFrame() override;

    Ref<SoundSource> source, test;

private:
    int32_t cnt = 0; // taps
    bool isPressed = false;

    REFLECT(TestMusic, source, test)
};

// For measuring the memory that pictures take: each press of the button frees one picture and loads the next.
class TestImageShow : public Component
{
public:
    void OnAfterFrame() override;

    std::vector<std::string> images{"atlas0.png",    "atlas0.png_d1", "atlas0.png_d2", "atlas0.png_d3",
                                    "atlas0.png_d4", "atlas0.png_d5", "atlas0.png_d6"};

private:
    size_t mIndex = 0;
    std::shared_ptr<Texture> mTex;

    REFLECT(TestImageShow, images)
};

// Draws a line from its object down to the floor.
class FloorTestHeight : public Component
{
public:
    void OnFrame() override;

    Ref<LineRenderer> rend;

private:
    REFLECT(FloorTestHeight, rend)
};

// Draws a line between two points of the window.
class LineGizmos : public Component
{
public:
    void StartLine(Vector2 screenPoint);
    void FinishLine(Vector2 screenPoint);

    Ref<LineRenderer> lineRenderer;

private:
    Vector3 ToWorld(Vector2 screenPoint) const; // at the depth of this object

    Vector3 start;

    REFLECT(LineGizmos, lineRenderer)
};
