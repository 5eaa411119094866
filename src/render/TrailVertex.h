#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"
#include "engine/Renderer.h"

class LineRenderer;

// A line through the places where its object has just been. Whoever owns it updates it.
class TrailVertex : public Component
{
public:
    void InitTrail(Transform* parent) { InitTrail(parent, offsetTrail); }
    void InitTrail(Transform* parent, Vector3 offset);
    void UpdateTrail(bool isPointAdded);
    void SetWidthTrail(float start, float end);

    // Template values
    Ref<LineRenderer> trail;
    float trailTime = 0.1f; // s that a point lasts
    Vector3 offsetTrail;
    SortingLayer trailLayer = SortingLayer::Weapons;

private:
    struct Vertex
    {
        Vector3 position;
        double time;
    };
    std::vector<Vertex> vertices; // the youngest first

    REFLECT(TrailVertex, trail, trailTime, offsetTrail, trailLayer)
};
