#pragma once

#include "engine/SceneObject.h"
#include "engine/Skeleton.h"

// Draws a skeleton behind the other renderers with the same sorting layer and order.
class CustomRenderQueue : public Component
{
public:
    // Textures with this in their name belong to skeletons.
    static constexpr std::string_view CUSTOM_RENDER_QUEUE_MATERIAL_SUBNAME = "Skeleton";
    static constexpr int32_t CUSTOM_RENDER_QUEUE = 2900;

    void OnFirstFrame() override
    {
        auto* renderer = Owner()->Get<Renderer>();
        if (renderer && IsSkeleton(*renderer))
            renderer->OwnMaterial().renderQueue = CUSTOM_RENDER_QUEUE;
    }

private:
    static bool IsSkeleton(const Renderer& renderer)
    {
        const Texture* texture = renderer.material ? renderer.material->MainTexture().get() : nullptr;
        return texture ? texture->Name().find(CUSTOM_RENDER_QUEUE_MATERIAL_SUBNAME) != std::string::npos
                       : dynamic_cast<const SkeletonAnimation*>(&renderer) != nullptr;
    }

    REFLECT(CustomRenderQueue)
};
