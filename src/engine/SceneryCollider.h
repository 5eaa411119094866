#pragma once

#include "engine/Physics.h"

// A piece of the ground, of which there are hundreds. It never moves once it is in the scene, so physics looks at its
// place and its layer only once, and all of them cost the solver no more than one body.
class SceneryCollider : public ConvexCollider
{
    REFLECT(SceneryCollider)
};
