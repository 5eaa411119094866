/*
 * Returns an object to the pool that created it, or destroys it.
 */
#include "core/ObjectFromPool.h"

#include "core/ObjectPoolManager.h"

void ObjectFromPool::ReturnToPool()
{
    if (inPool)
        return;
    if (poolReference)
    {
        poolReference->Push(this);
        return;
    }
    // Set before the hooks, so that a repeated call from them does nothing.
    inPool = true;
    OnReturnToPool();
    OnPush();
    Owner()->Destroy();
}
