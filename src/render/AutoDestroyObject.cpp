#include "render/AutoDestroyObject.h"

void AutoDestroyObject::OnEnable() { MoveToPool(); }

Routine AutoDestroyObject::MoveToPool()
{
    co_await Seconds(lifeTime);
    ReturnToPool();
}
