#pragma once

#include "render/FlatBaseSprite.h"

// A sprite that shows a whole texture, for example a downloaded picture. Call ForceBuild() after changing its fields.
class FlatSpriteFromTexture : public FlatBaseSprite
{
public:
    void OnCreate() override { ForceBuild(); } // shows the template's texture
    void ForceBuild() override;

    std::shared_ptr<Texture> texture;
    float pixelsPerMeter = 1; // pixels of the texture in one unit
    AnchorEnum anchor = AnchorEnum::MiddleCenter;

private:
    REFLECT(FlatSpriteFromTexture, texture, pixelsPerMeter, anchor)
};
