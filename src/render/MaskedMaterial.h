#pragma once

#include "engine/Sprite.h"

#include <array>
#include <vector>

// Uses a sprite's shape as a mask for other sprites: a sprite with a MaskedMaterial is visible only where all its masks
// cover it.
class Mask : public Component
{
public:
    void OnAfterFrame() override;

    const Sprite* MaskSprite() const; // maskSprite, or else the sprite on this object; may be null
    std::shared_ptr<Texture> MainTexture() const;
    bool TransformHasChanged() const { return transformHasChanged; } // in the last frame
    Rect TextureRect() const; // the picture's place in its texture, 0 to 1
    Matrix WorldToTexture() const;

    Ref<Sprite> maskSprite; // template value

private:
    bool transformHasChanged = false;

    REFLECT_IN_SOURCE(Mask)
};

// Masks the sprite on its object. The masks may be anywhere in the scene, and may move.
class MaskedMaterial : public Component
{
public:
    static constexpr size_t MASK_MAX_COUNT = 3; // further masks are ignored
    static constexpr std::array<std::string_view, MASK_MAX_COUNT> MaskNames{"_Mask0", "_Mask1", "_Mask2"},
        RectMaskNames{"_Mask0_Rect", "_Mask1_Rect", "_Mask2_Rect"},
        TransformMaskNames{"_Mask0_Transform", "_Mask1_Transform", "_Mask2_Transform"};

    void OnFirstFrame() override;
    void OnAfterFrame() override;

    const std::vector<Ref<Mask>>& Masks() const { return masks; }
    void SetMasks(std::vector<Ref<Mask>> newMasks);
    virtual void UpdateSprite(); // sets the material's shader
    virtual void UpdateMasks();

    std::string shader = "MaskedSprite"; // template value

private:
    Material* CachedMaterial() const; // the sprite's own; none without a sprite

    std::vector<Ref<Mask>> masks;

    REFLECT_IN_SOURCE(MaskedMaterial)
};

// A MaskedMaterial for a FlatBaseSprite.
class FlatMaskedMaterial : public MaskedMaterial
{
    REFLECT(FlatMaskedMaterial)
};
