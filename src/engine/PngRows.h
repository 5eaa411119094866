#pragma once

#include <cstdint>
#include <string>

struct png_struct_def;
struct png_info_def;

// Reads a PNG file as the asset build writes it, some rows at a time. A large picture thus never lies in memory as a
// whole, which the system would hand out page by page and more slowly than it is decoded.
class PngRows
{
public:
    PngRows(std::string file, int32_t width, int32_t height, bool isBlueFirst);
    ~PngRows();
    PngRows(const PngRows&) = delete;
    PngRows& operator=(const PngRows&) = delete;

    bool Read(uint8_t* target, int32_t rowCount); // the next ones

private:
    static void ReadBytes(png_struct_def* reader, uint8_t* target, size_t count);

    std::string file;
    size_t position = 0; // in the file
    png_struct_def* png = nullptr;
    png_info_def* info = nullptr;
    bool isReadable = false; // it is such a file, of that size, and undamaged so far
};
