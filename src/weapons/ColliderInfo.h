#pragma once

#include "engine/Component.h"

// Notes that a template may put beside a collider. Nothing in the game reads them.
class ColliderInfo : public Component
{
public:
    int32_t collisionType = 0;
    float collisionForce = 0;
    float penetrationDepth = 0;

    REFLECT(ColliderInfo, collisionType, collisionForce, penetrationDepth)
};
