#pragma once

#include "engine/Sprite.h"

// A picture for MaskSkeleton: a wound on a body part, or the shape of a missing piece.
class MaskedSkeleton : public Sprite
{
public:
    MaskedSkeleton() { isVisible = false; }

    Vector4 GetUVRect() const; // of the picture in its texture: x, y, width, height
    // The transformation from the parent object's space to the texture.
    Matrix ToTexture() const;

private:
    REFLECT(MaskedSkeleton)
};
