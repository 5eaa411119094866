#pragma once

#include "engine/Sprite.h"

// Some of what a renderer draws, kept to be joined with others or drawn elsewhere.
struct DrawnPiece
{
    DrawList::Key key;
    std::shared_ptr<Material> material;
    Mesh mesh; // flat, in the space of the renderer's object
};

std::vector<DrawnPiece> DrawnPieces(Renderer& renderer); // as it would draw now
