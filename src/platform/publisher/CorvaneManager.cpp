#include "platform/publisher/CorvaneManager.h"

#include "core/DeferredSave.h"

void CorvaneManager::OnCreate()
{
    SingletonComponent::OnCreate();
    SchedulerObjTag = SceneObject::Create("SchedulerObjTag");
    if (!DeferredSave::InstanceIfExist())
        SchedulerObjTag->Add<DeferredSave>();
}
