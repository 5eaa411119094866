#pragma once

#include "engine/Renderer.h"

// A band through points, with a width that may change along the way.
class LineRenderer : public Renderer
{
public:
    std::vector<Vector3> points;
    bool isInWorld = true; // false: `points` are in the object's own space
    float startWidth = 4, endWidth = 4;
    Curve width; // empty: from startWidth to endWidth
    Color startColor, endColor;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

private:
    bool DrawsInWorld() const override { return isInWorld; }
    REFLECT_IN_SOURCE(LineRenderer)
};

// Draws the path of its object over the last `duration` seconds.
class TrailRenderer : public Renderer
{
public:
    void OnEnable() override;
    void OnFrame() override;

    float duration = 0.3f;
    float startWidth = 10, endWidth = 0;
    Color startColor, endColor = Color::Clear();
    float minDistance = 4; // units between two points
    void Clear() { trace.clear(); }

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

private:
    bool DrawsInWorld() const override { return true; }
    struct Mark
    {
        Vector3 position;
        double time;
    };
    std::vector<Mark> trace; // oldest first
    REFLECT(TrailRenderer, duration, startWidth, endWidth, startColor, endColor, minDistance)
};
