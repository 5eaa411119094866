#pragma once

#include "engine/Texture.h"

// Makes an animated GIF. Pictures that don't have the size of the first one are left out.
struct GifEncoder
{
    uint16_t repeat = 0; // times; 0: for ever
    int32_t quality = 5; // one in `quality` pixels is used to choose the colours
    int32_t delay = 60;  // ms that each picture is shown

    std::string Encode(std::span<const Image> frames) const;
};
