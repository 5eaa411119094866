#pragma once

#include "engine/Component.h"

// What comes and goes often, and decides itself when it is over.
class ObjectFromPool : public Component
{
public:
    virtual void OnCreateFromPool() {}
    virtual void OnReturnToPool() {}
    virtual void OnPop() {}
    virtual void OnPush() {}

    // Nothing is taken out of a pool again, so what is over goes for good instead of piling up there.
    void ReturnToPool();

private:
    bool inPool = false;

    REFLECT(ObjectFromPool)
};
