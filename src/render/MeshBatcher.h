#pragma once

#include "engine/Sprite.h"

// One piece of what a MeshBatcher joins. Pictures open a submesh of their material but draw nothing yet.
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
    int32_t parentId = -1; // its place in the list
    std::string spriteCollection;
    int32_t spriteId = -1;
    std::shared_ptr<Material> fbxMaterial;
    std::shared_ptr<Mesh> fbxMesh;
    Vector3 baseScale = Vector3::One();
    Matrix relativeMatrix; // from the piece to the batcher

    bool IsDrawn() const { return type != Type::EmptyGameObject; }
    const AtlasRegion* GetSpriteDefinition() const; // of a picture; may be none
    std::shared_ptr<Material> CurrentMaterial() const;

    REFLECT(BatchedMesh, name, parentId, spriteCollection, spriteId, fbxMaterial, fbxMesh, baseScale)
};

// Joins a fixed list of pieces once, so that still scenery is drawn in few calls. Copies share what was built.
class MeshBatcher : public Renderer
{
public:
    Vector3 scale = Vector3::One();
    std::vector<BatchedMesh> batchedSprites;

    void Build(); // after any change of the above; orders the pieces, see-through ones last
    void ForceBuild() { Build(); }

    // One for each run of pieces with the same material.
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
