#pragma once

#include "engine/Sprite.h"

// A piece of a MeshBatcher. Only FBXMesh pieces add to the joined meshes.
struct BatchedMesh
{
    enum class Type
    {
        EmptyGameObject, // only a parent
        Sprite,
        TiledSprite,
        FBXMesh
    };
    Type type{};
    std::string name;
    int32_t parentId = -1; // the parent's index in batchedSprites; -1: none
    std::string spriteCollection;
    int32_t spriteId = -1;
    std::shared_ptr<Material> fbxMaterial;
    std::shared_ptr<Mesh> fbxMesh;
    Vector3 baseScale = Vector3::One();
    Matrix relativeMatrix; // from the piece's space to the batcher's

    bool IsDrawn() const { return type != Type::EmptyGameObject; }
    const AtlasRegion* GetSpriteDefinition() const; // for sprites; may be null
    std::shared_ptr<Material> CurrentMaterial() const;

    REFLECT(BatchedMesh, name, parentId, spriteCollection, spriteId, fbxMaterial, fbxMesh, baseScale)
};

// Joins a fixed list of pieces, so that they are drawn in few calls. Copies of this component share the joined meshes.
class MeshBatcher : public Renderer
{
public:
    Vector3 scale = Vector3::One();
    std::vector<BatchedMesh> batchedSprites;

    void Build(); // call it after changing the fields above; sorts the pieces, transparent ones after opaque ones
    void ForceBuild() { Build(); }

    // Consecutive pieces with the same material share one entry.
    const std::vector<std::shared_ptr<Mesh>>& Submeshes() const { return submeshes; }
    const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return sharedMaterials; }

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

private:
    void SortBatchedSprites();
    void Add(const BatchedMesh& piece);

    std::vector<std::shared_ptr<Mesh>> submeshes;
    std::vector<std::shared_ptr<Material>> sharedMaterials;

    REFLECT(MeshBatcher, scale, batchedSprites, submeshes, sharedMaterials)
};
