#pragma once

#include "engine/Component.h"

ENUM(EmitType, None = 0, Shoot = 1, Activate = 2)

// Defines when a weapon plays an effect: when it is shot or when it is activated.
class EmittedSystemInfo : public Component
{
public:
    int32_t activationType = 0;
    bool isEmitAtLocaleSpace = false; // neither this nor activationType is used
    EmitType emitType{};

private:
    REFLECT(EmittedSystemInfo, activationType, isEmitAtLocaleSpace, emitType)
};
