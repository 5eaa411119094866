#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"
#include "engine/Renderer.h"

class LineRenderer;

// A line through the latest positions of its object. UpdateTrail adds and removes the points.
class TrailVertex : public Component
{
public:
    void InitTrail(Transform* parent) { InitTrail(parent, offsetTrail); }
    void InitTrail(Transform* parent, Vector3 offset);
    void UpdateTrail(bool isPointAdded);
    void SetWidthTrail(float start, float end);

    // Template values
    Ref<LineRenderer> trail;
    float trailTime = 0.1f; // seconds that a point lasts
    Vector3 offsetTrail;
    SortingLayer trailLayer = SortingLayer::Weapons;

private:
    struct Vertex
    {
        Vector3 position;
        double time;
    };
    std::vector<Vertex> vertices; // the newest first

    REFLECT(TrailVertex, trail, trailTime, offsetTrail, trailLayer)
};
