#pragma once

#include "engine/Maths.h"

#include <cstdint>
#include <memory>
#include <vector>

struct Mesh;

// Cuts a simple polygon, clockwise or counter-clockwise, into triangles by ear clipping, and makes a prism of it.
class OutlineTriangulator
{
public:
    // The outline at depths -extrusion and +extrusion, closed by side walls.
    static std::shared_ptr<Mesh> CreateMesh(const std::vector<Vector2>& outline, float extrusion);

    // Returns three indices into `meshPoints` for each triangle.
    static std::vector<int32_t> Triangulate();

private:
    static std::shared_ptr<Mesh> SideExtrusion(std::shared_ptr<Mesh> mesh);
    static float Area(); // positive if counter-clockwise
    static bool Snip(size_t u, size_t v, size_t w, const std::vector<int32_t>& corners);
    static bool InsideTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 point);

    static inline std::vector<Vector2> meshPoints;
    static inline std::vector<int32_t> meshIndices;
};
