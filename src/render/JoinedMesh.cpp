/*
 * Appends a transformed, tinted copy of one mesh to another.
 */
#include "render/JoinedMesh.h"

void AppendMesh(Mesh& joined, const Mesh& part, const Matrix& place, const Color& tint)
{
    const size_t first = joined.vertices.size();
    for (size_t i = 0; i < part.vertices.size(); i++)
    {
        joined.vertices.push_back(place.Point(part.vertices[i]));
        joined.uvs.push_back(i < part.uvs.size() ? part.uvs[i] : Vector2{});
        joined.colors.push_back(i < part.colors.size() ? part.colors[i] * tint : tint);
    }
    // Indices have 16 bits, so the joined mesh may hold at most 65,536 vertices. With 100 before,
    // index 2 becomes 102.
    for (const uint16_t index : part.triangles)
        joined.triangles.push_back(static_cast<uint16_t>(first + index));
}
