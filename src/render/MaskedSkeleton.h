#pragma once

#include "engine/Sprite.h"

// A picture that isn't drawn by itself but on a body part, cut to the part's shape: a wound, or a piece that is
// missing.
class MaskedSkeleton : public Sprite
{
public:
    MaskedSkeleton() { isVisible = false; }

    Vector4 GetUVRect() const; // of the picture in its texture: x, y, width, height
    // From the space of its parent to the texture.
    Matrix ToTexture() const;

private:
    REFLECT(MaskedSkeleton)
};
