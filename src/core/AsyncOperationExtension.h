#pragma once

#include "engine/Action.h"
#include "engine/Routine.h"

// Calls a callback in a later frame, as soon as a condition is met.
class AsyncOperationExtension
{
public:
    static Routine StartCoroutine(std::function<bool()> isDone, Action<> callback);
    static void StopCoroutine(Routine& routine) { routine.Stop(); }
};
