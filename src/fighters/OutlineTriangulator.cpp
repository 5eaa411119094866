#include "fighters/OutlineTriangulator.h"

#include "engine/Sprite.h"

#include <algorithm>
#include <limits>

std::shared_ptr<Mesh> OutlineTriangulator::CreateMesh(const std::vector<Vector2>& outline, float extrusion)
{
    meshPoints = outline;
    const auto front = Triangulate();
    const auto count = static_cast<int32_t>(outline.size());

    auto mesh = std::make_shared<Mesh>();
    for (const float depth : {-extrusion, extrusion})
        for (const Vector2 point : outline)
        {
            mesh->vertices.push_back({point.x, point.y, depth});
            mesh->uvs.push_back({point.x, depth});
        }
    for (const int32_t index : front)
        mesh->triangles.push_back(static_cast<uint16_t>(index));
    for (size_t i = 0; i < front.size(); i += 3)
        for (const size_t corner : {i + 2, i + 1, i})
            mesh->triangles.push_back(static_cast<uint16_t>(front[corner] + count));
    return SideExtrusion(mesh);
}

std::shared_ptr<Mesh> OutlineTriangulator::SideExtrusion(std::shared_ptr<Mesh> mesh)
{
    const size_t count = mesh->vertices.size() / 2;
    for (size_t i = 0; i < count; ++i)
    {
        const size_t next = (i + 1) % count;
        for (const size_t corner : {count + next, count + i, i, next, count + next, i})
            mesh->triangles.push_back(static_cast<uint16_t>(corner));
    }
    mesh->RecalculateBounds();
    return mesh;
}

std::vector<int32_t> OutlineTriangulator::Triangulate()
{
    meshIndices.clear();
    if (meshPoints.size() < 3)
        return {};

    std::vector<int32_t> corners; // not cut off yet, in counter-clockwise order
    for (size_t i = 0; i < meshPoints.size(); ++i)
        corners.push_back(static_cast<int32_t>(i));
    if (Area() <= 0)
        std::reverse(corners.begin(), corners.end());

    size_t attempts = 2 * corners.size();
    for (size_t v = corners.size() - 1; corners.size() > 2;)
    {
        if (attempts-- == 0)
            return meshIndices;
        const auto following = [&corners](size_t corner) { return corner < corners.size() ? corner : 0; };
        const size_t u = following(v);
        v = following(u + 1);
        const size_t w = following(v + 1);
        if (!Snip(u, v, w, corners))
            continue;
        meshIndices.insert(meshIndices.end(), {corners[u], corners[v], corners[w]});
        corners.erase(corners.begin() + static_cast<ptrdiff_t>(v));
        attempts = 2 * corners.size();
    }
    std::reverse(meshIndices.begin(), meshIndices.end());
    return meshIndices;
}

float OutlineTriangulator::Area()
{
    float sum = 0;
    Vector2 before = meshPoints.back();
    for (const Vector2 point : meshPoints)
    {
        sum += Cross(before, point);
        before = point;
    }
    return sum / 2;
}

bool OutlineTriangulator::Snip(size_t u, size_t v, size_t w, const std::vector<int32_t>& corners)
{
    const auto at = [&corners](size_t corner) { return meshPoints[static_cast<size_t>(corners[corner])]; };
    const Vector2 a = at(u), b = at(v), c = at(w);
    if (Cross(b - a, c - a) < std::numeric_limits<float>::denorm_min())
        return false;
    for (size_t p = 0; p < corners.size(); ++p)
        if (p != u && p != v && p != w && InsideTriangle(a, b, c, at(p)))
            return false;
    return true;
}

bool OutlineTriangulator::InsideTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point)
{
    return Cross(c - b, point - b) >= 0 && Cross(b - a, point - a) >= 0 && Cross(a - c, point - c) >= 0;
}
