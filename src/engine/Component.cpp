#include "engine/Component.h"

#include "engine/Routine.h"
#include "engine/Scene.h"
#include "engine/SceneObject.h"

uint32_t ComponentType::NextId()
{
    static uint32_t next = 0;
    return next++;
}

void PartOffsets::MakeRoom(uint32_t id) { offsets.resize(id + 16, unknown); }

Component::~Component() = default;

Transform* Component::GetTransform() const { return owner; }

void Component::SetEnabled(bool value)
{
    if (isEnabled == value)
        return;
    isEnabled = value;
    UpdateRunning();
}

void Component::Create()
{
    if (isCreated || IsDestroyed() || !owner->isActiveInScene)
        return;
    isCreated = true;
    if (type->Overrides(ComponentType::Create))
        OnCreate();
}

void Component::UpdateRunning()
{
    const bool value = isCreated && isEnabled && !IsDestroyed() && owner->isActiveInScene;
    if (isRunning == value)
        return;
    isRunning = value;
    if (value)
    {
        if (!hadFirstFrame && type->calls & ComponentType::anyFrame)
            Scene::AwaitFirstFrame(this);
        if (type->Overrides(ComponentType::Enable))
            OnEnable();
    }
    else if (type->Overrides(ComponentType::Disable))
        OnDisable();
}

void Component::AwaitEndOfFrame()
{
    if (isCreated && type->Overrides(ComponentType::Destroy))
        Scene::awaitingOnDestroy.push_back(this);
    Scene::isPhaseLeft |= awaitsFirstFrame || hadFirstFrame;
}

void Component::Destroy()
{
    if (IsDestroyed())
        return;
    End();
    owner->Remove(this);
    Scene::destroyedComponents.push_back(this);
    UpdateRunning();
    StopAllRoutines();
}

void Component::StopAllRoutines()
{
    if (hasRoutines)
        RoutineRunner::StopAllOf(this);
}

bool Component::CallMethod(std::string_view methodName)
{
    for (const MethodTable* table = type->methods; table; table = table->base)
        for (const auto& [name, call] : table->methods)
            if (name == methodName)
            {
                call(this);
                return true;
            }
    return false;
}
