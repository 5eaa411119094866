#include "ui/InvokeData.h"

#include "core/Scheduler.h"

REFLECT_FIELDS(InvokeData, script, method, isTrigger)

bool InvokeData::Call(float delay)
{
    if (script && !method.empty())
    {
        const auto call = [component = script, name = method] {
            if (!component->CallMethod(name))
                CustomDebug::LogError("Has no method " + name, component->Owner());
        };
        Scheduler::Instance()->CallMethodWithDelay(script, call, delay);
        return true;
    }
    if (toDo)
    {
        toDo();
        return true;
    }
    if (isTrigger)
        Reset();
    return false;
}

void InvokeData::Reset()
{
    script = nullptr;
    toDo = nullptr;
    method.clear();
}
