#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Character;
class LineRenderer;
class SoundSource;
class Texture;

// What a developer puts into a scene to look at one thing. The game never does.

// Cuts every part of its fighters once.
class TestScene : public Component
{
public:
    void OnFirstFrame() override;

    std::vector<Ref<Character>> chrs;

private:
    REFLECT(TestScene, chrs)
};

// Music, and a sound over it with each tap; the fifth goes on to the game.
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

// One picture after the other, each let go before the next: how much memory do they take?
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

// A line from its object down to the floor.
class FloorTestHeight : public Component
{
public:
    void OnFrame() override;

    Ref<LineRenderer> rend;

private:
    REFLECT(FloorTestHeight, rend)
};

// A line between two points of the window.
class LineGizmos : public Component
{
public:
    void StartLine(Vector2 screenPoint);
    void FinishLine(Vector2 screenPoint);

    Ref<LineRenderer> lineRenderer;

private:
    Vector3 ToWorld(Vector2 screenPoint) const; // as deep as its own object

    Vector3 start;

    REFLECT(LineGizmos, lineRenderer)
};
