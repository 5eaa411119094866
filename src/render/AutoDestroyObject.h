#pragma once

#include "core/ObjectFromPool.h"
#include "engine/Routine.h"

// Ends its object some time after each moment that it is switched on.
class AutoDestroyObject : public ObjectFromPool
{
public:
    void OnEnable() override;
    Routine MoveToPool();

    float lifeTime = 0; // scaled s

private:
    REFLECT(AutoDestroyObject, lifeTime)
};
