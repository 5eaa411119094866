#pragma once

#include "engine/Action.h"
#include "engine/Routine.h"

// Runs what no component waits for, such as loading, on an object that nothing but the end of the game destroys.
class AsyncOperationExtension
{
public:
    static Routine StartCoroutine(std::function<bool()> isDone,
                                  Action<> callback); // asks in each frame from the next on
    static void StopCoroutine(Routine& routine) { routine.Stop(); }
};
