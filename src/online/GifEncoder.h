#pragma once

#include "engine/Texture.h"

// Makes an animated GIF of pictures that all have the size of the first.
struct GifEncoder
{
    uint16_t repeat = 0; // times; 0: for ever
    int32_t quality = 5; // the colours are chosen from every so manieth pixel
    int32_t delay = 60;  // ms that each picture is shown

    std::string Encode(std::span<const Image> frames) const;
};
