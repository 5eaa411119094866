#pragma once

#include "core/FighterTypes.h"
#include "engine/Component.h"
#include "engine/Maths.h"

// The effects that a finishing scene shows. There are none yet.
class FatalityEffect : public Component
{
public:
    void EmitBloodEffect(CharacterType, Transform* /*parent*/, Vector3 /*position*/, float /*angle*/) {}

private:
    REFLECT(FatalityEffect)
};
