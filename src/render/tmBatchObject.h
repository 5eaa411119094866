#pragma once

#include "engine/Component.h"

ENUM(tmBatchingType, None = 0, Dynamic = 1, Static = 4, Skinning = 8)

// Marks a mesh that may be joined with others of its material. None are joined yet: what shares a material is drawn
// together anyway.
class tmBatchObject : public Component
{
public:
    tmBatchingType BatchingType() const { return batchingType; }
    void SetBatchingType(tmBatchingType value) { batchingType = value; }
    bool ForcedBatching() const { return forcedBatching; }
    void SetForcedBatching(bool value) { forcedBatching = value; }
    bool Batched() const { return false; } // a joined mesh draws it

private:
    tmBatchingType batchingType{};
    bool forcedBatching = false;

    REFLECT(tmBatchObject, batchingType)
};
