#include "fighters/OutlineMeshCollider.h"

#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "engine/Sprite.h"
#include "fighters/OutlineTriangulator.h"

void OutlineMeshCollider::OnCreate()
{
    if (meshVertices.empty())
        return;
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = meshVertices;
    mesh->uvs = meshUVs;
    mesh->triangles.assign(meshTriangles.begin(), meshTriangles.end());
    mesh->RecalculateBounds();
    SetCachedMesh(mesh);
}

ConvexCollider* OutlineMeshCollider::CachedCollider()
{
    if (!cachedCollider)
        cachedCollider = Owner()->Add<ConvexCollider>();
    return cachedCollider;
}

void OutlineMeshCollider::SetCachedMesh(std::shared_ptr<Mesh> mesh)
{
    if (!mesh)
        return;
    cachedMesh = std::move(mesh);
    meshVertices = cachedMesh->vertices;
    meshTriangles.assign(cachedMesh->triangles.begin(), cachedMesh->triangles.end());
    meshUVs = cachedMesh->uvs;

    std::vector<Vector2> points;
    for (const Vector3 vertex : meshVertices)
        points.push_back(vertex.XY());
    CachedCollider()->SetPoints(points);
}

OutlineMeshCollider* AddBoundingBox3DAsComponent(const Attachment* box, SceneObject* object, float depth,
                                                 bool isTrigger)
{
    if (!box)
        return nullptr;
    auto* collider = object->Add<OutlineMeshCollider>();
    collider->SetIsTrigger(isTrigger);
    collider->SetCachedMesh(OutlineTriangulator::CreateMesh(box->vertices, depth));
    return collider;
}
