#pragma once

#include "duel/Ground.h"

#include <string>
#include <vector>

// A location's baked description: which pictures it is made of, and where they stand. y counts from the ground, x from
// the middle of the view.
struct LocationLook
{
    struct Strip // one picture of scenery, repeated side by side
    {
        std::string region;
        float scale = 1;
        float period = 0;
        float parallax = 0; // share of the camera's movement that the strip follows
        float y = 0;
        Color below; // colour at the picture's lower edge
        REFLECT(Strip, region, scale, period, parallax, y, below)
    };
    struct Picture
    {
        std::string region;
        float x = 0, y = 0, scale = 1;
        REFLECT(Picture, region, x, y, scale)
    };
    struct Moving // an object that crosses its strip again and again
    {
        std::string region;
        int32_t strip = 0;
        float y = 0, speed = 0; // units; units/s to the right
        REFLECT(Moving, region, strip, y, speed)
    };
    struct FloorPart
    {
        FloorPartType type{};
        int32_t heightOffset = 0; // rise along the piece, in rows of soil tiles
        float width = 0, height = 0;
        std::vector<std::string> variants;
        REFLECT(FloorPart, type, heightOffset, width, height, variants)
    };
    struct FloorLook
    {
        float tile = 0;
        std::vector<FloorPart> parts;
        std::vector<std::string> soil;
        REFLECT(FloorLook, tile, parts, soil)
    };

    std::string name, atlas;
    std::vector<Color> sky; // from the top to the horizon
    Color lip, soil;
    std::vector<Strip> strips; // from back to front
    Picture light;
    std::vector<Picture> clouds;
    std::vector<Moving> moving;
    Strip stars; // only at night, at the top of the view
    FloorLook floor;

    REFLECT(LocationLook, name, atlas, sky, lip, soil, strips, light, clouds, moving, stars, floor)
};
