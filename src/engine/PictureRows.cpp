#include "engine/PictureRows.h"

#include <array>
#include <fstream>
#include <lz4.h>

constexpr size_t numberSize = 4, headerSize = 2 * numberSize; // bytes

static int32_t NumberAt(const char* bytes)
{
    uint32_t number = 0;
    for (size_t i = numberSize; i-- > 0;)
        number = number << 8 | static_cast<uint8_t>(bytes[i]);
    return static_cast<int32_t>(number);
}

bool PictureRows::ReadSize(const std::string& path, int32_t& width, int32_t& height)
{
    constexpr int32_t largestSide = 8192; // pixels
    std::array<char, headerSize> header{};
    if (!std::ifstream(path, std::ios::binary).read(header.data(), header.size()))
        return false;
    width = NumberAt(header.data());
    height = NumberAt(header.data() + numberSize);
    return width > 0 && height > 0 && width <= largestSide && height <= largestSide;
}

PictureRows::PictureRows(std::string bytes, int32_t columnCount, int32_t rowCount)
    : file(std::move(bytes)), width(columnCount)
{
    const bool isThatPicture =
        file.size() >= headerSize && NumberAt(file.data()) == width && NumberAt(file.data() + numberSize) == rowCount;
    position = isThatPicture ? headerSize : file.size();
}

bool PictureRows::Read(uint8_t* target, int32_t rowCount)
{
    if (file.size() - position < numberSize)
        return false;
    const int32_t packedSize = NumberAt(file.data() + position);
    position += numberSize;
    if (packedSize < 0 || static_cast<size_t>(packedSize) > file.size() - position)
        return false;

    const char* packed = file.data() + position;
    const int32_t size = width * rowCount * 4;
    position += static_cast<size_t>(packedSize);
    return LZ4_decompress_safe(packed, reinterpret_cast<char*>(target), packedSize, size) == size;
}
