#include "render/MaskedMaterial.h"

#include "engine/SceneObject.h"

#include <string>

Matrix Mask::WorldToTexture() const { return LocalToTexture() * GetTransform()->World().Inverse(); }

void MaskedMaterial::OnFirstFrame()
{
    if (auto* sprite = Owner()->Get<Sprite>())
        sprite->OwnMaterial().SetShader(Shader::Find("MaskedSprite"));
    UpdateMasks();
}

void MaskedMaterial::SetMasks(std::vector<Ref<Mask>> newMasks)
{
    masks = std::move(newMasks);
    UpdateMasks();
}

void MaskedMaterial::UpdateMasks()
{
    auto* sprite = Owner()->Get<Sprite>();
    if (!sprite)
        return;
    Material& material = sprite->OwnMaterial();
    for (size_t i = 0; i < MASK_MAX_COUNT; i++)
    {
        const Mask* mask = i < masks.size() ? masks[i].Get() : nullptr;
        const std::string name = "_Mask" + std::to_string(i);
        const Rect uv = mask ? mask->Region()->uv : Rect{};
        material.Set(name, mask ? mask->MainTexture() : Texture::Black());
        material.Set(name + "_Rect", Vector4{uv.x, uv.y, uv.width, uv.height});
        material.Set(name + "_Transform", mask ? mask->WorldToTexture() : Matrix{});
    }
}
