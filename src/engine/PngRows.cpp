#include "engine/PngRows.h"

#include <algorithm>
#include <png.h>

// The library leaves its functions by a long jump if a file is damaged, so whoever calls them holds nothing that must
// be destroyed.
PngRows::PngRows(std::string bytes, int32_t width, int32_t height, bool isBlueFirst) : file(std::move(bytes))
{
    const auto keepQuiet = [](png_structp, png_const_charp) {}; // the caller tells which picture it was
    png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, keepQuiet);
    info = png ? png_create_info_struct(png) : nullptr;
    if (!info || setjmp(png_jmpbuf(png)))
        return;
    png_set_option(png, PNG_IGNORE_ADLER32, PNG_OPTION_ON); // the packed data has a sum too, which is quicker to check
    png_set_read_fn(png, this, ReadBytes);
    png_read_info(png, info);
    if (isBlueFirst)
        png_set_bgr(png);
    isReadable = png_get_image_width(png, info) == static_cast<uint32_t>(width) &&
                 png_get_image_height(png, info) == static_cast<uint32_t>(height) &&
                 png_get_color_type(png, info) == PNG_COLOR_TYPE_RGBA && png_get_bit_depth(png, info) == 8 &&
                 png_get_interlace_type(png, info) == PNG_INTERLACE_NONE;
}

PngRows::~PngRows() { png_destroy_read_struct(&png, &info, nullptr); }

void PngRows::ReadBytes(png_structp reader, uint8_t* target, size_t count)
{
    auto* rows = static_cast<PngRows*>(png_get_io_ptr(reader));
    if (count > rows->file.size() - rows->position)
        png_error(reader, "it ends too early");
    std::copy_n(rows->file.data() + rows->position, count, target);
    rows->position += count;
}

bool PngRows::Read(uint8_t* target, int32_t rowCount)
{
    if (!isReadable || setjmp(png_jmpbuf(png)))
        return isReadable = false;
    const size_t rowSize = png_get_rowbytes(png, info);
    for (int32_t row = 0; row < rowCount; row++)
        png_read_row(png, target + static_cast<size_t>(row) * rowSize, nullptr);
    return true;
}
