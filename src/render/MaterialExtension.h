#pragma once

#include "engine/Material.h"

// Reads and replaces a material's light map, which is its input _Lightmap or _AO.
class MaterialExtension
{
public:
    static constexpr std::string_view LIGHTMAP_KEY = "_Lightmap", AO_KEY = "_AO";

    static bool IsAOMaterial(const Material& material) { return material.Has(Material::Id(AO_KEY)); }
    static std::shared_ptr<Texture> GetLightmapTexture(const Material& material); // may be none
    // Does nothing if the material has no light map yet.
    static void SetLightmapTexture(Material& material, std::shared_ptr<Texture> texture);

private:
    static std::string_view KeyOf(const Material& material)
    {
        return material.Has(Material::Id(LIGHTMAP_KEY)) ? LIGHTMAP_KEY : AO_KEY;
    }
};
