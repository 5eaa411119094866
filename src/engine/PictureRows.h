#pragma once

#include <cstdint>
#include <string>

// Reads a baked picture some rows at a time. A large one thus never lies in memory as a whole, which the system would
// hand out page by page and more slowly than it is unpacked.
//
// The file: width and height, then blocks of `rowsAtOnce` rows of RGBA, the last with what is left; each is its packed
// size and an LZ4 block. Numbers have four bytes, the lowest first.
class PictureRows
{
public:
    static constexpr int32_t rowsAtOnce = 32;

    // Of the picture that the file holds; false if it is none.
    static bool ReadSize(const std::string& path, int32_t& width, int32_t& height);

    PictureRows(std::string file, int32_t width, int32_t height);
    bool Read(uint8_t* target, int32_t rowCount); // the next block; false if the file is damaged

private:
    std::string file;
    size_t position = 0; // in the file
    int32_t width = 0;
};
