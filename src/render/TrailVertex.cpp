/*
 * Keeps a short history of positions with their times and rebuilds the line from it on each
 * UpdateTrail call. Points older than trailTime are dropped first.
 */
#include "render/TrailVertex.h"

#include "engine/Clock.h"
#include "engine/Lines.h"
#include "engine/SceneObject.h"

void TrailVertex::InitTrail(Transform* parent, Vector3 offset)
{
    GetTransform()->SetParent(parent);
    GetTransform()->SetLocalPosition(offset);
    if (trail)
        trail->sortingLayer = trailLayer;
}

void TrailVertex::UpdateTrail(bool isPointAdded)
{
    if (!trail)
        return;
    const double now = Clock::Time();
    std::erase_if(vertices, [&](const Vertex& vertex) { return now - vertex.time > static_cast<double>(trailTime); });
    if (isPointAdded)
        vertices.insert(vertices.begin(), {GetTransform()->Position(), now});
    // Smooths in place, so each point uses its already moved neighbour: 0, 4, 4, 8 becomes 0, 2,
    // 5, 8. Both ends stay, and repeated calls smooth further.
    for (size_t i = 1; i + 1 < vertices.size(); i++)
        vertices[i].position = (vertices[i - 1].position + vertices[i + 1].position) / 2;

    trail->points.clear();
    for (const Vertex& vertex : vertices)
        trail->points.push_back(trail->isInWorld ? vertex.position : GetTransform()->ToLocal(vertex.position));
}

void TrailVertex::SetWidthTrail(float start, float end)
{
    if (!trail)
        return;
    trail->startWidth = start;
    trail->endWidth = end;
}
