#include "render/FlatBaseMesh.h"

#include "engine/SceneObject.h"
#include "render/tmBatchObject.h"

// ---- The mesh ----

namespace
{
// Keeps what a renderer draws.
class MeshRecorder : public DrawList
{
public:
    Room Add(const Key&, const std::shared_ptr<Material>&, size_t vertexCount, size_t indexCount) override
    {
        Piece& piece = pieces.emplace_back();
        piece.vertices.resize(vertexCount);
        piece.indices.resize(indexCount);
        return {piece.vertices, piece.indices};
    }

    std::shared_ptr<FlatMesh> MeshIn(const Matrix& world) const
    {
        const Matrix toLocal = world.Inverse();
        auto mesh = std::make_shared<FlatMesh>();
        for (const Piece& piece : pieces)
        {
            const size_t first = mesh->vertices.size();
            for (const Vertex& vertex : piece.vertices)
            {
                mesh->vertices.push_back(toLocal.Point(Vector3(vertex.x, vertex.y, world.origin.z)));
                mesh->uvs.push_back({vertex.u, vertex.v});
                mesh->colors.push_back(Unpacked(vertex.color));
            }
            for (const uint16_t index : piece.indices)
                mesh->triangles.push_back(static_cast<uint16_t>(first + index));
        }
        mesh->RecalculateBounds();
        return mesh;
    }

private:
    struct Piece
    {
        std::vector<Vertex> vertices;
        std::vector<uint16_t> indices;
    };

    static Color Unpacked(uint32_t color)
    {
        const auto channel = [color](int place) { return static_cast<float>(color >> place & 0xff) / 255; };
        const float alpha = channel(24), whole = std::max(alpha, 1.0f / 255);
        return {channel(0) / whole, channel(8) / whole, channel(16) / whole, alpha};
    }

    std::vector<Piece> pieces;
};
} // namespace

std::shared_ptr<const FlatMesh> FlatBaseMesh::CachedMesh()
{
    if (ownMesh)
        return ownMesh;
    MeshRecorder recorder;
    CachedRenderer()->Draw(recorder);
    return recorder.MeshIn(CachedTransform()->World());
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
    SetBatchObjectIsActive(!CachedMesh()->triangles.empty());
    return BatchObjectIsActive() != wasActive;
}

void FlatBaseMesh::MarkMeshModified()
{
    if (!UpdateBatchObjectIsActive() && BatchObjectIsActive())
        BatchObject()->MarkMeshModified();
}

void FlatBaseMesh::MarkMaterialModified()
{
    if (!UpdateBatchObjectIsActive() && BatchObjectIsActive())
        BatchObject()->Rebuild();
}

// ---- Whole units ----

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
