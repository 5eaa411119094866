#pragma once

#include "core/FighterTypes.h"
#include "engine/Component.h"
#include "render/MaskedSkeleton.h"

// A mark on a body part: something drawn over it or missing from it.
class Decal : public Component
{
public:
    bool IsCut() const { return maskedCut != nullptr; }

    Ref<MaskedSkeleton> maskedFill, maskedCut;
    DecalType decalType{};

private:
    REFLECT(Decal, maskedFill, maskedCut, decalType)
};
