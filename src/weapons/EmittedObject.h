#pragma once

#include "duel/LevelObject.h"

// A small piece that a weapon leaves behind: it flies, lands and lies in wait. No weapon emits one yet.
class EmittedObject : public LevelObject
{
public:
    virtual void UpdateObject(float /*deltaTime*/) {}
    virtual void RemoveObject() {}

private:
    REFLECT(EmittedObject)
};
