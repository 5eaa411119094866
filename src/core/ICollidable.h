#pragma once

#include "core/CollisionInfo.h"
#include "engine/Physics.h"

#include <vector>

// Objects that a weapon can strike: fighters, floor pieces, fruit, birds, power-ups.
class ICollidable
{
public:
    virtual ~ICollidable() = default;

    virtual bool OnCollision(CollisionInfo& info) = 0; // true: it accepts the hit, so its parents aren't asked
    virtual void ApplyDamage(CollisionInfo& info) = 0;
    virtual void ApplyForce(float force, ForceMode forceMode, CollisionInfo& info) = 0;
    virtual bool IsAffectedInRadius(Vector3 position, float radius) = 0;
    virtual std::vector<Collider*> AffectedObjects(Vector3 position, float radius) = 0;
};
