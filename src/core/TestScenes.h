#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Character;
class LineRenderer;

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
