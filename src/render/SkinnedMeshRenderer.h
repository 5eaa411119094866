#pragma once

#include "engine/Sprite.h"

struct BoneWeight
{
    std::array<uint16_t, 4> bones{};
    std::array<float, 4> weights{1, 0, 0, 0};
};

// A mesh whose vertices follow other objects.
class SkinnedMeshRenderer : public MeshRenderer
{
public:
    std::vector<Ref<Transform>> bones;
    std::vector<Matrix> bindPoses; // from the mesh's space to each bone's
    std::vector<BoneWeight> boneWeights; // of each vertex
    Bounds localBounds;

    Bounds LocalBounds() const override { return localBounds; }
    void Draw(DrawList& list) override;

private:
    REFLECT(SkinnedMeshRenderer)
};
