#pragma once

#include "engine/Sprite.h"

// Adds `part` to `joined`; `place` transforms it into the space of `joined`. Call RecalculateBounds() after the last
// part.
void AppendMesh(Mesh& joined, const Mesh& part, const Matrix& place, const Color& tint = Color::White());
