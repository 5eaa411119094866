#pragma once

#include "engine/Component.h"

#include <functional>

// A call that is set up in advance: a method of `script`, given by its name, or otherwise the function `toDo`.
class InvokeData
{
public:
    Ref<Component> script;
    std::string method;
    std::function<void()> toDo;
    bool isTrigger = false; // true: Call() clears the fields if there was nothing to call

    bool Call(float delay = 0); // false: there was nothing to call
    void Reset();

private:
    REFLECT_IN_SOURCE(InvokeData)
};
