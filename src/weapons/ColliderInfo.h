#pragma once

#include "engine/Component.h"

// Data that a template may store beside a collider. The game doesn't use it.
class ColliderInfo : public Component
{
public:
    int32_t collisionType = 0;
    float collisionForce = 0;
    float penetrationDepth = 0;

    REFLECT(ColliderInfo, collisionType, collisionForce, penetrationDepth)
};
