#include "render/FlatBaseMesh.h"

#include "engine/Camera.h"
#include "engine/DrawnPieces.h"
#include "engine/SceneObject.h"
#include "render/FlatUIManager.h"
#include "render/JoinedMesh.h"
#include "render/tmBatchedInstance.h"

// ---- The mesh ----

std::shared_ptr<const FlatMesh> FlatBaseMesh::CachedMesh() { return ownMesh ? ownMesh : DrawnMesh(); }

std::shared_ptr<const FlatMesh> FlatBaseMesh::DrawnMesh()
{
    auto mesh = std::make_shared<FlatMesh>();
    for (const DrawnPiece& piece : DrawnPieces(*CachedRenderer()))
        AppendMesh(*mesh, piece.mesh, {});
    mesh->RecalculateBounds();
    return mesh;
}

FlatMesh& FlatBaseMesh::EditedMesh()
{
    if (!ownMesh)
        ownMesh = std::make_shared<FlatMesh>();
    return *ownMesh;
}

void FlatBaseMesh::SetMeshVertices(std::vector<Vector3> vertices)
{
    EditedMesh().vertices = std::move(vertices);
    MarkMeshModified();
}

void FlatBaseMesh::SetMeshNormals(std::vector<Vector3> normals)
{
    EditedMesh().normals = std::move(normals);
    MarkMeshModified();
}

void FlatBaseMesh::SetMeshTangents(std::vector<Vector4> tangents)
{
    EditedMesh().tangents = std::move(tangents);
    MarkMeshModified();
}

void FlatBaseMesh::SetMeshUV2(std::vector<Vector2> uvs)
{
    EditedMesh().uvs2 = std::move(uvs);
    MarkMeshModified();
}

void FlatBaseMesh::SetMeshUV(std::vector<Vector2> uvs)
{
    EditedMesh().uvs = std::move(uvs);
    MarkMeshModified();
}

void FlatBaseMesh::SetMeshColors(std::vector<Color> colors)
{
    EditedMesh().colors = std::move(colors);
    MarkMeshModified();
}

void FlatBaseMesh::SetMeshTriangles(std::vector<uint16_t> triangles)
{
    EditedMesh().triangles = std::move(triangles);
    MarkMeshModified();
}

void FlatBaseMesh::SetMeshBounds(const Bounds& bounds)
{
    EditedMesh().bounds = bounds;
    MarkMeshModified();
}

void FlatBaseMesh::MeshRecalculateBounds()
{
    EditedMesh().RecalculateBounds();
    MarkMeshModified();
}

void FlatBaseMesh::MeshClear()
{
    EditedMesh() = {};
    MarkMeshModified();
}

std::shared_ptr<Material> FlatBaseMesh::CurrentMaterial()
{
    const std::vector<DrawnPiece> pieces = DrawnPieces(*CachedRenderer());
    return pieces.empty() ? CachedRenderer()->material : pieces.front().material;
}

void FlatBaseMesh::SetCurrentMaterial(std::shared_ptr<Material> material)
{
    if (CachedRenderer()->material == material)
        return;
    CachedRenderer()->material = std::move(material);
    MarkMaterialModified();
}

// ---- Batches ----

tmBatchObject* FlatBaseMesh::BatchObject()
{
    auto* batchObject = CachedRenderer()->Owner()->Get<tmBatchObject>();
    if (batchObject)
        batchObject->SetForcedBatching(true);
    return batchObject;
}

bool FlatBaseMesh::BatchObjectIsActive()
{
    const tmBatchObject* batchObject = BatchObject();
    return batchObject && batchObject->BatchingType() != tmBatchingType::None;
}

void FlatBaseMesh::SetBatchObjectIsActive(bool value)
{
    tmBatchObject* batchObject = BatchObject();
    if (batchObject && BatchObjectIsActive() != value)
        batchObject->SetBatchingType(value ? tmBatchingType::Skinning : tmBatchingType::None);
}

bool FlatBaseMesh::UpdateBatchObjectIsActive()
{
    if (!BatchObject())
        return false;
    const bool wasActive = BatchObjectIsActive();
    SetBatchObjectIsActive(!DrawnMesh()->triangles.empty());
    return BatchObjectIsActive() != wasActive;
}

void FlatBaseMesh::MarkMeshModified()
{
    if (UpdateBatchObjectIsActive() || !BatchObjectIsActive())
        return;
    const tmBatchedInstance* batch = BatchObject()->BatchInstance();
    if (batch && batch->CachedRenderer()->material != CurrentMaterial()) // such as after a change of the atlas
        BatchObject()->Rebuild();
    else
        BatchObject()->MarkMeshModified();
}

void FlatBaseMesh::MarkMaterialModified()
{
    if (!UpdateBatchObjectIsActive() && BatchObjectIsActive())
        BatchObject()->Rebuild();
}

// ---- Rounding to whole units ----

std::optional<float> FlatBaseMesh::UnitsPerPixel()
{
    const Camera* camera = FlatUIManager::CameraFor(CachedRenderer());
    if (!camera)
        camera = Camera::Main();
    return camera ? std::optional(2 * camera->halfHeight / camera->PixelHeight()) : std::nullopt;
}

static float BesideWhole(float position) { return position - std::floor(position); }

void FlatBaseMesh::UpdateRoundShift()
{
    if (globalDisableRoundShift || isRoundShiftDisabled)
        return;
    Transform* place = CachedTransform();
    if (!place->HasChanged())
        return;
    place->ClearChanged();

    Vector3 shift;
    for (const Transform* at = place; at; at = at->Parent())
        shift += {BesideWhole(at->LocalPosition().x), BesideWhole(at->LocalPosition().y), 0};
    if (shift == totalShift)
        return;
    totalShift = shift;
    RoundShiftChanged();
}

Vector3 FlatBaseMesh::FloorVertex(Vector3 vertex) const
{
    if (isRoundShiftDisabled)
        return vertex;
    return Vector3{std::floor(vertex.x), std::floor(vertex.y), std::floor(vertex.z)} - totalShift;
}
