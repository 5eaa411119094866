#include "render/MeshBatcher.h"

#include "engine/SceneObject.h"
#include "render/FlatSpriteCollectionData.h"
#include "render/JoinedMesh.h"

#include <algorithm>

const AtlasRegion* BatchedMesh::GetSpriteDefinition() const
{
    if (spriteCollection.empty() || spriteId == -1)
        return nullptr;
    auto& collection = FlatSpriteCollectionData::Get(spriteCollection);
    return collection.GetSpriteDefinition(collection.GetNameForSpriteID(spriteId));
}

std::shared_ptr<Material> BatchedMesh::CurrentMaterial() const
{
    if (type == Type::FBXMesh)
        return fbxMaterial;
    return GetSpriteDefinition() ? FlatSpriteCollectionData::Get(spriteCollection).MaterialInsts().front() : nullptr;
}

void MeshBatcher::Build()
{
    submeshes.clear();
    sharedMaterials.clear();
    SortBatchedSprites();
    for (const BatchedMesh& piece : batchedSprites)
    {
        if (!piece.IsDrawn())
            break;
        Add(piece);
    }
    for (const std::shared_ptr<Mesh>& submesh : submeshes)
        submesh->RecalculateBounds();
}

void MeshBatcher::SortBatchedSprites()
{
    constexpr int32_t opaqueQueue = 2000;
    const auto rank = [this](size_t piece) {
        const auto pieceMaterial = batchedSprites[piece].CurrentMaterial();
        return !batchedSprites[piece].IsDrawn()                             ? 2
               : pieceMaterial && pieceMaterial->renderQueue != opaqueQueue ? 1
                                                                            : 0;
    };
    std::vector<size_t> order;
    for (const int wanted : {0, 1, 2})
        for (size_t piece = 0; piece < batchedSprites.size(); piece++)
            if (rank(piece) == wanted)
                order.push_back(piece);

    std::vector<BatchedMesh> sorted;
    for (const size_t old : order)
    {
        BatchedMesh& piece = sorted.emplace_back(batchedSprites[old]);
        const auto parent = std::find(order.begin(), order.end(), static_cast<size_t>(piece.parentId));
        piece.parentId = parent == order.end() ? -1 : static_cast<int32_t>(parent - order.begin());
    }
    batchedSprites = std::move(sorted);
}

void MeshBatcher::Add(const BatchedMesh& piece)
{
    const std::shared_ptr<Material> pieceMaterial = piece.CurrentMaterial();
    if (submeshes.empty() || sharedMaterials.back() != pieceMaterial)
    {
        submeshes.push_back(std::make_shared<Mesh>());
        sharedMaterials.push_back(pieceMaterial);
    }
    if (piece.type != BatchedMesh::Type::FBXMesh || !piece.fbxMesh)
        return;

    const auto stretch = [](Vector3 by) { return Matrix::From({}, {}, by); };
    AppendMesh(*submeshes.back(), *piece.fbxMesh, stretch(scale) * piece.relativeMatrix * stretch(piece.baseScale));
}

Bounds MeshBatcher::LocalBounds() const
{
    Bounds bounds = submeshes.empty() ? Bounds{} : submeshes.front()->bounds;
    for (const std::shared_ptr<Mesh>& submesh : submeshes)
        bounds.Encapsulate(submesh->bounds);
    return bounds;
}

void MeshBatcher::Draw(DrawList& list)
{
    const Matrix& world = GetTransform()->World();
    for (size_t i = 0; i < submeshes.size(); i++)
        submeshes[i]->Draw(list, SortingKey(),
                           sharedMaterials[i] ? sharedMaterials[i] : Material::For(Texture::White()), world,
                           Color::White());
}
