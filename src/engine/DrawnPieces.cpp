#include "engine/DrawnPieces.h"

#include "engine/SceneObject.h"

namespace
{
class PieceRecorder : public DrawList
{
public:
    struct Piece
    {
        Key key;
        std::shared_ptr<Material> material;
        std::vector<Vertex> vertices;
        std::vector<uint16_t> indices;
    };

    Room Add(const Key& key, const std::shared_ptr<Material>& material, size_t vertexCount, size_t indexCount) override
    {
        pieces.push_back({key, material, std::vector<Vertex>(vertexCount), std::vector<uint16_t>(indexCount)});
        return {pieces.back().vertices, pieces.back().indices};
    }

    std::vector<Piece> pieces;
};
} // namespace

static Color UnpackColor(uint32_t color)
{
    const auto channel = [color](int place) { return static_cast<float>(color >> place & 0xff) / 255; };
    const float alpha = channel(24), whole = std::max(alpha, 1.0f / 255);
    return {channel(0) / whole, channel(8) / whole, channel(16) / whole, alpha};
}

std::vector<DrawnPiece> DrawnPieces(Renderer& renderer)
{
    PieceRecorder recorder;
    renderer.Draw(recorder);

    const Matrix& world = renderer.GetTransform()->World();
    const Matrix toLocal = world.Inverse();
    std::vector<DrawnPiece> drawn;
    for (const auto& [key, material, vertices, indices] : recorder.pieces)
    {
        Mesh mesh;
        for (const Vertex& vertex : vertices)
        {
            mesh.vertices.push_back(toLocal.Point(Vector3(vertex.x, vertex.y, world.origin.z)));
            mesh.uvs.push_back({vertex.u, vertex.v});
            mesh.colors.push_back(UnpackColor(vertex.color));
        }
        mesh.triangles = indices;
        mesh.RecalculateBounds();
        drawn.push_back({key, material, std::move(mesh)});
    }
    return drawn;
}
