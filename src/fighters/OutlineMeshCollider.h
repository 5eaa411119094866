#pragma once

#include "engine/Physics.h"

#include <memory>

struct Attachment;
struct Mesh;
class SceneObject;

// A collider in the shape of a mesh, which a copy of its object rebuilds. Physics is flat, so what counts is the convex
// hull of the mesh seen from the front.
class OutlineMeshCollider : public Component
{
public:
    void OnCreate() override;

    ConvexCollider* CachedCollider(); // added at the first need
    std::shared_ptr<Mesh> CachedMesh() const { return cachedMesh; }
    void SetCachedMesh(std::shared_ptr<Mesh> mesh);
    bool IsTrigger() { return CachedCollider()->IsTrigger(); }
    void SetIsTrigger(bool value) { CachedCollider()->SetTrigger(value); }

private:
    Ref<ConvexCollider> cachedCollider;
    std::vector<Vector3> meshVertices;
    std::vector<int32_t> meshTriangles;
    std::vector<Vector2> meshUVs;
    std::shared_ptr<Mesh> cachedMesh;

    REFLECT(OutlineMeshCollider, cachedCollider, meshVertices, meshTriangles, meshUVs)
};

// From an outline of a skeleton; nothing without one.
OutlineMeshCollider* AddBoundingBox3DAsComponent(const Attachment* box, SceneObject* object, float depth,
                                                 bool isTrigger);
