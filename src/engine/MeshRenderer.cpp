#include "engine/SceneObject.h"
#include "engine/Sprite.h"

void Mesh::RecalculateBounds()
{
    bounds = vertices.empty() ? Bounds{} : Bounds{vertices.front(), {}};
    for (const Vector3 vertex : vertices)
        bounds.Encapsulate(vertex);
}

void Mesh::Draw(DrawList& list, const DrawList::Key& key, const std::shared_ptr<Material>& material,
                const Matrix& world, const Color& color) const
{
    if (triangles.empty() || color.a <= 0)
        return;
    const DrawList::Room room = list.Add(key, material, vertices.size(), triangles.size());
    const uint32_t plainColor = PackColor(color);
    for (size_t i = 0; i < room.vertices.size(); i++)
    {
        const Vector3 at = world.Point(vertices[i]);
        const Vector2 uv = i < uvs.size() ? uvs[i] : Vector2{};
        room.vertices[i] = {at.x, at.y, uv.x, uv.y, i < colors.size() ? PackColor(colors[i] * color) : plainColor};
    }
    std::copy(triangles.begin(), triangles.end(), room.indices.begin());
}

Bounds MeshRenderer::LocalBounds() const { return mesh ? mesh->bounds : Bounds{}; }

void MeshRenderer::Draw(DrawList& list)
{
    if (mesh)
        mesh->Draw(list, SortingKey(), MaterialFor(Texture::White()), GetTransform()->World(), color);
}
