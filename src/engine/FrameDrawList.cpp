#include "engine/FrameDrawList.h"

#include <bit>
#include <tuple>

void FrameDrawList::Clear()
{
    vertexCount = indexCount = 0;
    pieces.clear();
    materials.clear();
}

// Unsigned numbers that sort in the same order as the signed numbers or floats.
static uint32_t Ordered(int32_t value) { return static_cast<uint32_t>(value) ^ 0x80000000u; }
static uint32_t Ordered(float value)
{
    const uint32_t bits = std::bit_cast<uint32_t>(value + 0.0f); // -0 becomes 0
    return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}

DrawList::Room FrameDrawList::Add(const Key& key, const std::shared_ptr<Material>& material, size_t pieceVertexCount,
                                  size_t pieceIndexCount)
{
    const size_t firstVertex = vertexCount, firstIndex = indexCount;
    vertexCount += pieceVertexCount;
    indexCount += pieceIndexCount;
    if (vertexCount > vertices.size())
        vertices.resize(vertexCount * 2);
    if (indexCount > indices.size())
        indices.resize(indexCount * 2);

    if (materials.empty() || materials.back() != material)
        materials.push_back(material);
    pieces.push_back({static_cast<uint64_t>(key.layer) << 32 | Ordered(key.order),
                      static_cast<uint64_t>(Ordered(key.queue)) << 32 | ~Ordered(key.depth), // the farthest first
                      material.get(), window, static_cast<uint32_t>(firstVertex),
                      static_cast<uint32_t>(pieceVertexCount), static_cast<uint32_t>(firstIndex),
                      static_cast<uint32_t>(pieceIndexCount)});
    return {{&vertices[firstVertex], pieceVertexCount}, {&indices[firstIndex], pieceIndexCount}};
}

void FrameDrawList::Fade(size_t firstVertex, float opacity)
{
    const auto share = static_cast<uint32_t>(std::clamp(opacity, 0.0f, 1.0f) * 256);
    for (size_t i = firstVertex; i < vertexCount; i++)
    {
        // Two of the four channels at a time.
        constexpr uint32_t pair = 0x00ff00ff;
        const uint32_t color = vertices[i].color;
        vertices[i].color = ((color & pair) * share >> 8 & pair) | ((color >> 8 & pair) * share & ~pair);
    }
}

// The level (see Batch) at which the piece shows its picture, judged by its first triangle.
int32_t FrameDrawList::PictureLevel(const Piece& piece) const
{
    const Texture* texture = piece.material->MainTexture().get();
    if (!texture || !texture->HasMipmaps() || piece.indexCount < 3)
        return 0;
    const auto corner = [&](uint32_t number) {
        return vertices[piece.firstVertex + indices[piece.firstIndex + number]];
    };
    const Vertex a = corner(0), b = corner(1), c = corner(2);
    const float texels = std::abs(Cross(Vector2{b.u - a.u, b.v - a.v}, Vector2{c.u - a.u, c.v - a.v})) *
                         static_cast<float>(texture->Width()) * static_cast<float>(texture->Height());
    const float pixels =
        std::abs(Cross(Vector2{b.x - a.x, b.y - a.y}, Vector2{c.x - a.x, c.y - a.y})) * pixelsPerUnit * pixelsPerUnit;
    // The level changes halfway between two sizes: where the picture's area is shrunk to 1/2, and to 1/8.
    return texels > 8 * pixels ? 2 : texels > 2 * pixels ? 1 : 0;
}

bool FrameDrawList::IsWhite(const Piece& piece) const
{
    const auto first = vertices.begin() + piece.firstVertex;
    return std::all_of(first, first + piece.vertexCount,
                       [](const Vertex& vertex) { return vertex.color == UINT32_MAX; });
}

void FrameDrawList::Sort()
{
    // `firstIndex` keeps otherwise equal pieces in the order in which they were added.
    const auto isBehind = [](const Piece& a, const Piece& b) {
        return std::tie(a.layerAndOrder, a.queueAndDepth, a.firstIndex) <
               std::tie(b.layerAndOrder, b.queueAndDepth, b.firstIndex);
    };
    if (!std::is_sorted(pieces.begin(), pieces.end(), isBehind))
        std::sort(pieces.begin(), pieces.end(), isBehind);

    batches.clear();
    sortedIndices.resize(indexCount);
    uint32_t* target = sortedIndices.data();
    for (const Piece& piece : pieces)
    {
        const int32_t level = PictureLevel(piece);
        if (batches.empty() || batches.back().material != piece.material || batches.back().level != level ||
            batches.back().window != piece.window)
            batches.push_back(
                {piece.material, level, piece.window, static_cast<size_t>(target - sortedIndices.data()), 0, true});
        Batch& batch = batches.back();
        batch.indexCount += piece.indexCount;
        batch.isWhite = batch.isWhite && IsWhite(piece);
        for (uint32_t i = 0; i < piece.indexCount; i++)
            *target++ = piece.firstVertex + indices[piece.firstIndex + i];
    }
}
