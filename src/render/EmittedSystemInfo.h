#pragma once

#include "engine/Component.h"

ENUM(EmitType, None = 0, Shoot = 1, Activate = 2)

// Tells of an effect for which moment of a weapon it is meant.
class EmittedSystemInfo : public Component
{
public:
    int32_t activationType = 0;
    bool isEmitAtLocaleSpace = false; // of an activation: it goes with the flying weapon
    EmitType emitType{};

private:
    REFLECT(EmittedSystemInfo, activationType, isEmitAtLocaleSpace, emitType)
};
