#pragma once

#include "engine/Component.h"

#include <functional>

// A call that a designer has set up: a method by its name, or else what code has put there.
class InvokeData
{
public:
    Ref<Component> script;
    std::string method;
    std::function<void()> toDo;
    bool isTrigger = false; // forgets what is incomplete

    bool Call(float delay = 0); // false: there was nothing to call
    void Reset();

private:
    REFLECT_IN_SOURCE(InvokeData)
};
