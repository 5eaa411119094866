#pragma once

#include "engine/Sprite.h"

// Adds to a mesh what lies at `place` in its space. Its bounds are left to whoever adds the last.
void AppendMesh(Mesh& joined, const Mesh& part, const Matrix& place, const Color& tint = Color::White());
