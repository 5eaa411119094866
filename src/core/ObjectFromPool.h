#pragma once

#include "engine/Component.h"

class ObjectPoolRoot;

// An object that is often needed for a short time. A pool keeps it between its uses.
class ObjectFromPool : public Component
{
public:
    virtual void OnCreateFromPool() {}
    virtual void OnReturnToPool() {}
    virtual void OnPop() {}
    virtual void OnPush() {}

    // Puts the object back into its pool for the next use. An object that no pool created is destroyed.
    void ReturnToPool();
    ObjectPoolRoot* PoolReference() const { return poolReference; } // null if no pool created the object

private:
    friend class ObjectPoolRoot;

    Ref<ObjectPoolRoot> poolReference;
    bool inPool = false;

    REFLECT(ObjectFromPool)
};
