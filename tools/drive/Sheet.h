#pragma once

#include "engine/Camera.h"
#include "engine/Graphics.h"
#include "engine/Texture.h"

#include <algorithm>
#include <string>

// A picture made of equal cells, which are filled row by row.
class Sheet
{
public:
    // `scale`: 1 shows everything as large as in a window of 1308 x 736 pixels, 2 twice as large.
    Sheet(int32_t scale, int32_t cellSize, int32_t columns, size_t count)
        : scale(scale), cellSize(cellSize), columns(columns)
    {
        const auto rows = (static_cast<int32_t>(count) + columns - 1) / columns;
        image = {columns * cellSize, rows * cellSize, {}};
        image.pixels.resize(static_cast<size_t>(image.width * image.height * 4));
    }

    // Adds a picture of what is seen now around a point of the world.
    void Add(const Camera& camera, Vector3 point)
    {
        const Image seen = Graphics::ReadPicture(1308 * scale, 736 * scale);
        const Vector2 share = camera.WorldToViewport(point);
        const int32_t left = Begin(share.x, seen.width), top = Begin(1 - share.y, seen.height);
        for (int32_t y = 0; y < cellSize; y++)
        {
            const auto from = seen.pixels.begin() + ((top + y) * seen.width + left) * 4;
            const int32_t row = next / columns * cellSize + y, column = next % columns * cellSize;
            std::copy_n(from, cellSize * 4, image.pixels.begin() + (row * image.width + column) * 4);
        }
        next++;
    }

    bool Save(const std::string& file) const { return image.SavePng(file); }

private:
    int32_t Begin(float share, int32_t whole) const
    {
        return std::clamp(static_cast<int32_t>(share * static_cast<float>(whole)) - cellSize / 2, 0, whole - cellSize);
    }

    int32_t scale, cellSize, columns, next = 0;
    Image image;
};
