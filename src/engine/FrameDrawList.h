#pragma once

#include "engine/Renderer.h"

// Collects the pieces of one camera and puts them in drawing order. Its memory is kept from frame to frame.
class FrameDrawList : public DrawList
{
public:
    struct Batch
    {
        const Material* material;
        int32_t level; // of the picture: 0 whole, 1 half, 2 a quarter
        const Rect* window; // none: the whole view
        size_t firstIndex, indexCount;
        bool isWhite; // no vertex changes the picture's colours
    };

    void Clear();
    Room Add(const Key& key, const std::shared_ptr<Material>& material, size_t vertexCount, size_t indexCount) override;
    void Fade(size_t firstVertex, float opacity); // all from this one on
    void Sort();                                  // then the rest can be read

    const Rect* window = nullptr; // of the pieces to come; kept by their renderer until the frame is drawn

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

    // Grown but never shrunk, since clearing memory for each piece would cost more than filling it.
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    size_t vertexCount = 0, indexCount = 0;

    std::vector<Piece> pieces;
    std::vector<std::shared_ptr<Material>> materials; // kept alive until the frame is drawn
    std::vector<uint32_t> sortedIndices;
    std::vector<Batch> batches;
};
