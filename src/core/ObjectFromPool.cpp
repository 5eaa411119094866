#include "core/ObjectFromPool.h"

#include "engine/SceneObject.h"

void ObjectFromPool::ReturnToPool()
{
    if (inPool)
        return;
    inPool = true;
    OnReturnToPool();
    OnPush();
    Owner()->Destroy();
}
