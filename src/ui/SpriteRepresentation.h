#pragma once

#include "engine/SceneObject.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatSystem.h"

// Shows all sprites on and below its object at half size if pictures are baked at 4x instead of 2x.
class SpriteRepresentation : public Component
{
public:
    static constexpr Vector3 SpriteScale()
    {
        constexpr float scale = FlatSystem::IsRetina() ? 0.5f : 1.0f;
        return {scale, scale, scale};
    }

    void OnFirstFrame() override
    {
        for (FlatBaseSprite* sprite : Owner()->GetAllInChildren<FlatBaseSprite>(true))
            sprite->SetScale({SpriteScale().x, SpriteScale().y});
    }

private:
    REFLECT(SpriteRepresentation)
};
