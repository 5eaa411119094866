#include "render/MaskedMaterial.h"

#include "engine/SceneObject.h"

REFLECT_FIELDS(MaskedMaterial, masks, shader)

REFLECT_FIELDS(Mask, maskSprite)

// ---- Masks ----

void Mask::OnAfterFrame()
{
    transformHasChanged = GetTransform()->HasChanged();
    GetTransform()->ClearChanged();
}

const Sprite* Mask::MaskSprite() const { return maskSprite ? maskSprite.Get() : Owner()->Get<Sprite>(); }

std::shared_ptr<Texture> Mask::MainTexture() const
{
    const Sprite* sprite = MaskSprite();
    return sprite && sprite->Region() ? sprite->GetTexture() : nullptr;
}

Rect Mask::TextureRect() const { return MaskSprite()->Region()->uv; }

Matrix Mask::WorldToTexture() const { return MaskSprite()->LocalToTexture() * GetTransform()->World().Inverse(); }

// ---- Masked sprites ----

Material* MaskedMaterial::CachedMaterial() const
{
    auto* sprite = Owner()->Get<Sprite>();
    return sprite ? &sprite->OwnMaterial() : nullptr;
}

void MaskedMaterial::OnFirstFrame()
{
    UpdateSprite();
    UpdateMasks();
}

// Updates all masks in the material if one of them has moved.
void MaskedMaterial::OnAfterFrame()
{
    for (const Mask* mask : masks)
        if (mask && mask->TransformHasChanged())
        {
            UpdateMasks();
            return;
        }
}

void MaskedMaterial::SetMasks(std::vector<Ref<Mask>> newMasks)
{
    masks = std::move(newMasks);
    UpdateMasks();
}

void MaskedMaterial::UpdateSprite()
{
    if (Material* material = CachedMaterial())
        material->SetShader(Shader::Find(shader));
}

void MaskedMaterial::UpdateMasks()
{
    Material* material = CachedMaterial();
    for (size_t i = 0; material && i < MASK_MAX_COUNT; i++)
    {
        const Mask* mask = i < masks.size() ? masks[i].Get() : nullptr;
        const std::shared_ptr<Texture> texture = mask ? mask->MainTexture() : nullptr;
        const Rect rect = texture ? mask->TextureRect() : Rect{};
        material->Set(MaskNames[i], texture ? texture : Texture::Black());
        material->Set(RectMaskNames[i], Vector4{rect.x, rect.y, rect.width, rect.height});
        material->Set(TransformMaskNames[i], texture ? mask->WorldToTexture() : Matrix{});
    }
}
