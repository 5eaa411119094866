#pragma once

#include "engine/Sprite.h"

// A part of what a renderer draws, stored so that it can be joined with others or drawn elsewhere.
struct DrawnPiece
{
    DrawList::Key key;
    std::shared_ptr<Material> material;
    Mesh mesh; // flat, in the space of the renderer's object
};

std::vector<DrawnPiece> DrawnPieces(Renderer& renderer); // what the renderer would draw now
