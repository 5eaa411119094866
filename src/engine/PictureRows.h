#pragma once

#include <cstdint>
#include <string>

// Unpacks a picture a few rows at a time, since providing memory for the whole picture would take longer than the
// unpacking.
//
// A file has the picture's width and height, then blocks of `rowsAtOnce` rows of RGBA; the last block may have fewer.
// Each block is stored as its packed size and the packed rows (LZ4). Numbers have four bytes, the lowest first.
class PictureRows
{
public:
    static constexpr int32_t rowsAtOnce = 32;

    // Reads the size of the picture in the file; false if the file is no picture.
    static bool ReadSize(const std::string& path, int32_t& width, int32_t& height);

    PictureRows(std::string file, int32_t width, int32_t height);
    bool Read(uint8_t* target, int32_t rowCount); // the next block; false if the file is damaged

private:
    std::string file;
    size_t position = 0; // in the file
    int32_t width = 0;
};
