#pragma once

#include "render/FlatBaseSprite.h"

// A whole texture as a sprite, such as a picture from elsewhere. Set what it shows, then ForceBuild().
class FlatSpriteFromTexture : public FlatBaseSprite
{
public:
    void OnCreate() override { ForceBuild(); } // what its template shows
    void ForceBuild() override;

    std::shared_ptr<Texture> texture;
    float pixelsPerMeter = 1; // pixels of the texture in one unit
    AnchorEnum anchor = AnchorEnum::MiddleCenter;

private:
    REFLECT(FlatSpriteFromTexture, texture, pixelsPerMeter, anchor)
};
