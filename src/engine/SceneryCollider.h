#pragma once

#include "engine/Physics.h"

// A piece of the ground. It must not move after its first physics step, since physics then stops reading its place.
class SceneryCollider : public ConvexCollider
{
    REFLECT(SceneryCollider)
};
