#pragma once

#include "engine/Component.h"

class ObjectPoolRoot;

// What comes and goes often, and decides itself when it is over.
class ObjectFromPool : public Component
{
public:
    virtual void OnCreateFromPool() {}
    virtual void OnReturnToPool() {}
    virtual void OnPop() {}
    virtual void OnPush() {}

    // To wait for its next use. What no pool made is gone for good instead of piling up there.
    void ReturnToPool();
    ObjectPoolRoot* PoolReference() const { return poolReference; } // none if it wasn't made by one

private:
    friend class ObjectPoolRoot;

    Ref<ObjectPoolRoot> poolReference;
    bool inPool = false;

    REFLECT(ObjectFromPool)
};
