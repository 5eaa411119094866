/*
 * Holds what drawn components have in common: they register with Graphics while enabled, choose a
 * material for their picture, and supply world bounds and a sorting key. It also packs colours for
 * vertices and builds quads from two triangles.
 */
#include "engine/Renderer.h"

#include "engine/Graphics.h"
#include "engine/SceneObject.h"

REFLECT_FIELDS(Renderer, sortingLayer, sortingOrder, isVisible, material)

uint32_t PackColor(const Color& color)
{
    const float alpha = std::clamp(color.a, 0.0f, 1.0f);
    // Adding 0.5 rounds to the nearest byte. White with alpha 0.5 gives 127.5 + 0.5 = 128 in all
    // four channels, with red in the lowest byte.
    const auto byte = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(color.r * alpha) | byte(color.g * alpha) << 8 | byte(color.b * alpha) << 16 | byte(alpha) << 24;
}

void DrawList::AddQuad(const Key& key, const std::shared_ptr<Material>& material, const std::array<Vector2, 4>& corners,
                       const Rect& uv, uint32_t color)
{
    const Room room = Add(key, material, 4, 6);
    // The lower corners take uv.MaxY() and the upper ones uv.y, so v grows downwards.
    room.vertices[0] = {corners[0].x, corners[0].y, uv.x, uv.MaxY(), color};
    room.vertices[1] = {corners[1].x, corners[1].y, uv.x, uv.y, color};
    room.vertices[2] = {corners[2].x, corners[2].y, uv.MaxX(), uv.y, color};
    room.vertices[3] = {corners[3].x, corners[3].y, uv.MaxX(), uv.MaxY(), color};
    std::copy_n(std::array<uint16_t, 6>{0, 1, 2, 0, 2, 3}.begin(), 6, room.indices.begin());
}

void Renderer::OnEnable() { Graphics::Add(this); }
void Renderer::OnDisable() { Graphics::Remove(this); }

Material& Renderer::OwnMaterial()
{
    if (!hasOwnMaterial)
    {
        // A new material needs no texture, since MaterialFor adds it.
        material =
            material ? std::make_shared<Material>(*material) : std::make_shared<Material>(Shader::Find("Sprite"));
        hasOwnMaterial = true;
    }
    return *material;
}

const std::shared_ptr<Material>& Renderer::MaterialFor(const std::shared_ptr<Texture>& texture, BlendMode blend)
{
    if (material && material->MainTexture())
        return material;
    if (!material)
        return plainMaterial = Material::For(texture, blend);

    // The copy is refreshed on every call so that later changes to `material` show up. The texture
    // is set afterwards, as the assignment would overwrite it.
    if (!texturedMaterial)
        texturedMaterial = std::make_shared<Material>(*material);
    else
        *texturedMaterial = *material;
    texturedMaterial->SetMainTexture(texture);
    return texturedMaterial;
}

Bounds Renderer::GetBounds() const
{
    const Bounds local = LocalBounds();
    if (DrawsInWorld())
        return local;
    const Matrix& world = GetTransform()->World();
    // Sums the absolute shares of the three axes, which gives an upright box around the turned
    // one: extents (2, 1) turned by 90 degrees become (1, 2).
    const auto reach = [&](float right, float up, float forward) {
        return std::abs(right) * local.extents.x + std::abs(up) * local.extents.y + std::abs(forward) * local.extents.z;
    };
    return {world.Point(local.centre),
            {reach(world.right.x, world.up.x, world.forward.x), reach(world.right.y, world.up.y, world.forward.y),
             reach(world.right.z, world.up.z, world.forward.z)}};
}

DrawList::Key Renderer::SortingKey() const
{
    return {sortingLayer, sortingOrder, material ? material->renderQueue : 3000, GetTransform()->World().origin.z};
}
