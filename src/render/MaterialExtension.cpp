#include "render/MaterialExtension.h"

std::shared_ptr<Texture> MaterialExtension::GetLightmapTexture(const Material& material)
{
    const Material::Value* value = material.Get(Material::Id(KeyOf(material)));
    const auto* texture = value ? std::get_if<std::shared_ptr<Texture>>(value) : nullptr;
    return texture ? *texture : nullptr;
}

void MaterialExtension::SetLightmapTexture(Material& material, std::shared_ptr<Texture> texture)
{
    const std::string_view key = KeyOf(material);
    if (material.Has(Material::Id(key)))
        material.Set(key, std::move(texture));
}
