#pragma once

#include "engine/Material.h"

// A material's light map, under either of the names that shaders give it.
class MaterialExtension
{
public:
    static constexpr std::string_view LIGHTMAP_KEY = "_Lightmap", AO_KEY = "_AO";

    static bool IsAOMaterial(const Material& material) { return material.Has(Material::Id(AO_KEY)); }
    static std::shared_ptr<Texture> GetLightmapTexture(const Material& material); // may be none
    static void SetLightmapTexture(Material& material, std::shared_ptr<Texture> texture); // if it has an input for it

private:
    static std::string_view KeyOf(const Material& material)
    {
        return material.Has(Material::Id(LIGHTMAP_KEY)) ? LIGHTMAP_KEY : AO_KEY;
    }
};
