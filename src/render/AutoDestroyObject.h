#pragma once

#include "core/ObjectFromPool.h"
#include "engine/Routine.h"

// Returns its object to the pool when lifeTime has passed since the object was enabled.
class AutoDestroyObject : public ObjectFromPool
{
public:
    void OnEnable() override;
    Routine MoveToPool();

    float lifeTime = 0; // seconds

private:
    REFLECT(AutoDestroyObject, lifeTime)
};
