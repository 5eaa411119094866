#pragma once

#include "engine/Sprite.h"

#include <vector>

// A sprite whose shape others cut: where it is masked, it shows only what lies under the mask.
class Mask : public Sprite
{
public:
    Mask() { isVisible = false; }

    const std::shared_ptr<Texture>& MainTexture() const { return atlas->GetTexture(); }
    Matrix WorldToTexture() const;

private:
    REFLECT(Mask)
};

// Cuts the sprite on its object by masks that lie anywhere in the scene and may move.
class MaskedMaterial : public Component
{
public:
    static constexpr size_t MASK_MAX_COUNT = 3; // the first ones count

    void OnFirstFrame() override;
    void OnAfterFrame() override { UpdateMasks(); }

    const std::vector<Ref<Mask>>& Masks() const { return masks; }
    void SetMasks(std::vector<Ref<Mask>> newMasks);

private:
    void UpdateMasks();

    std::vector<Ref<Mask>> masks;

    REFLECT(MaskedMaterial, masks)
};
