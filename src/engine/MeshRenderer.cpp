#include "engine/SceneObject.h"
#include "engine/Sprite.h"

void Mesh::RecalculateBounds()
{
    bounds = vertices.empty() ? Bounds{} : Bounds{vertices.front(), {}};
    for (const Vector3 vertex : vertices)
        bounds.Encapsulate(vertex);
}

Bounds MeshRenderer::LocalBounds() const { return mesh ? mesh->bounds : Bounds{}; }

void MeshRenderer::Draw(DrawList& list)
{
    if (!mesh || mesh->triangles.empty() || color.a <= 0)
        return;
    const auto& drawn = MaterialFor(Texture::White());
    const DrawList::Room room = list.Add(SortingKey(), drawn, mesh->vertices.size(), mesh->triangles.size());
    const Matrix& world = GetTransform()->World();
    const uint32_t plainColor = PackColor(color);
    for (size_t i = 0; i < room.vertices.size(); i++)
    {
        const Vector3 at = world.Point(mesh->vertices[i]);
        const Vector2 uv = i < mesh->uvs.size() ? mesh->uvs[i] : Vector2{};
        room.vertices[i] = {at.x, at.y, uv.x, uv.y,
                            i < mesh->colors.size() ? PackColor(mesh->colors[i] * color) : plainColor};
    }
    std::copy(mesh->triangles.begin(), mesh->triangles.end(), room.indices.begin());
}
