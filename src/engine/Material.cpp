/*
 * Gives input names numbers, stores inputs under them, and shares one plain material for each pair
 * of texture and blend mode.
 */
#include "engine/Material.h"

#include <algorithm>

// The number is the name's place in a list that only grows: the first name gets 0, the next new
// one 1, and a repeated name its old number.
Material::InputId Material::Id(std::string_view inputName)
{
    static std::vector<std::string> names;
    const auto found = std::find(names.begin(), names.end(), inputName);
    if (found == names.end())
    {
        names.emplace_back(inputName);
        return static_cast<InputId>(names.size()) - 1;
    }
    return static_cast<InputId>(found - names.begin());
}

Material::Material(std::shared_ptr<const Shader> shader, std::shared_ptr<Texture> mainTexture)
    : shader(std::move(shader)), mainTexture(std::move(mainTexture))
{
}

std::shared_ptr<Material> Material::For(const std::shared_ptr<Texture>& texture, BlendMode blend)
{
    // Held weakly, because the material owns the texture: a strong pointer back would keep both
    // alive for good.
    std::weak_ptr<Material>& known = texture->plainMaterials[static_cast<size_t>(blend)];
    std::shared_ptr<Material> material = known.lock();
    if (!material)
    {
        material = std::make_shared<Material>(Shader::Find(texture == Texture::White() ? "Fill" : "Sprite"), texture);
        material->blend = blend;
        known = material;
    }
    return material;
}

void Material::Set(InputId input, Value value)
{
    const auto found =
        std::find_if(inputs.begin(), inputs.end(), [&](const auto& entry) { return entry.first == input; });
    if (found == inputs.end())
        inputs.emplace_back(input, std::move(value));
    else
        found->second = std::move(value);
}

// The pointer leads into the vector, so a later Set that adds an input can make it invalid.
const Material::Value* Material::Get(InputId input) const
{
    const auto found =
        std::find_if(inputs.begin(), inputs.end(), [&](const auto& entry) { return entry.first == input; });
    return found == inputs.end() ? nullptr : &found->second;
}
