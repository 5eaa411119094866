#pragma once

#include "engine/Renderer.h"
#include "engine/SceneObject.h"

// Draws a skeleton before other pictures of its layer and order.
class CustomRenderQueue : public Component
{
public:
    static constexpr std::string_view CUSTOM_RENDER_QUEUE_MATERIAL_SUBNAME = "Skeleton"; // in the texture's name
    static constexpr int32_t CUSTOM_RENDER_QUEUE = 2900;

    void OnFirstFrame() override
    {
        const auto* renderer = Owner()->Get<Renderer>();
        Material* material = renderer ? renderer->material.get() : nullptr;
        const Texture* texture = material ? material->MainTexture().get() : nullptr;
        if (texture && texture->Name().find(CUSTOM_RENDER_QUEUE_MATERIAL_SUBNAME) != std::string::npos)
            material->renderQueue = CUSTOM_RENDER_QUEUE;
    }

private:
    REFLECT(CustomRenderQueue)
};
