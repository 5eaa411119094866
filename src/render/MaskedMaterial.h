#pragma once

#include "engine/Sprite.h"

#include <array>
#include <vector>

// A sprite whose shape cuts others: where they are masked, they show only what lies under it.
class Mask : public Component
{
public:
    void OnAfterFrame() override;

    const Sprite* MaskSprite() const; // the template's, else the one on its object; may be none
    std::shared_ptr<Texture> MainTexture() const;
    bool TransformHasChanged() const { return transformHasChanged; } // in the last frame
    Rect TextureRect() const; // of its picture, 0 to 1
    Matrix WorldToTexture() const;

    Ref<Sprite> maskSprite; // template value

private:
    bool transformHasChanged = false;

    REFLECT_IN_SOURCE(Mask)
};

// Cuts the sprite on its object by masks that lie anywhere in the scene and may move.
class MaskedMaterial : public Component
{
public:
    static constexpr size_t MASK_MAX_COUNT = 3; // the first ones count
    static constexpr std::array<std::string_view, MASK_MAX_COUNT> MaskNames{"_Mask0", "_Mask1", "_Mask2"},
        RectMaskNames{"_Mask0_Rect", "_Mask1_Rect", "_Mask2_Rect"},
        TransformMaskNames{"_Mask0_Transform", "_Mask1_Transform", "_Mask2_Transform"};

    void OnFirstFrame() override;
    void OnAfterFrame() override;

    const std::vector<Ref<Mask>>& Masks() const { return masks; }
    void SetMasks(std::vector<Ref<Mask>> newMasks);
    virtual void UpdateSprite(); // the material's shader
    virtual void UpdateMasks();

    std::string shader = "MaskedSprite"; // template value

private:
    Material* CachedMaterial() const; // the sprite's own; none without a sprite

    std::vector<Ref<Mask>> masks;

    REFLECT_IN_SOURCE(MaskedMaterial)
};

// The same for sprites of collections.
class FlatMaskedMaterial : public MaskedMaterial
{
    REFLECT(FlatMaskedMaterial)
};
