#pragma once

#include "engine/Renderer.h"

// Collects what one camera draws, and sorts it into drawing order.
class FrameDrawList : public DrawList
{
public:
    struct Batch
    {
        const Material* material;
        int32_t level; // the picture's size: 0 whole, 1 half, 2 a quarter
        const Rect* window; // only the part inside this rectangle is drawn; none: all of it
        size_t firstIndex, indexCount;
        bool isWhite; // no vertex changes the picture's colours
    };

    void Clear();
    Room Add(const Key& key, const std::shared_ptr<Material>& material, size_t vertexCount, size_t indexCount) override;
    void Fade(size_t firstVertex, float opacity); // this vertex and all later ones
    void Sort();                                  // to be called before Indices() and Batches()

    const Rect* window = nullptr; // for the pieces added next; owned by their renderer

    std::span<const Vertex> Vertices() const { return {vertices.data(), vertexCount}; }
    std::span<const uint32_t> Indices() const { return sortedIndices; }
    std::span<const Batch> Batches() const { return batches; }

private:
    struct Piece
    {
        uint64_t layerAndOrder, queueAndDepth;
        const Material* material;
        const Rect* window;
        uint32_t firstVertex, vertexCount, firstIndex, indexCount;
    };
    int32_t PictureLevel(const Piece& piece) const;
    bool IsWhite(const Piece& piece) const;

    // These vectors never shrink, since growing them again would clear the memory each time.
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    size_t vertexCount = 0, indexCount = 0;

    std::vector<Piece> pieces;
    std::vector<std::shared_ptr<Material>> materials; // kept alive until they are drawn
    std::vector<uint32_t> sortedIndices;
    std::vector<Batch> batches;
};
