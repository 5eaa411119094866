#pragma once

#include "engine/Physics.h"

#include <memory>

struct Attachment;
struct Mesh;
class SceneObject;

// A convex collider around a mesh. Copies of the object rebuild the mesh from the stored vertices.
class OutlineMeshCollider : public Component
{
public:
    void OnCreate() override;

    ConvexCollider* CachedCollider(); // created on first use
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

// Adds a collider around the outline `box`. Returns null without an outline.
OutlineMeshCollider* AddBoundingBox3DAsComponent(const Attachment* box, SceneObject* object, float depth,
                                                 bool isTrigger);
