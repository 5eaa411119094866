#pragma once

#include "core/Guid.h"
#include "engine/Component.h"

// Marks a template within another one, which tools find again by its identifier.
class NestedPrefab : public Component
{
public:
    void Reset() { prefabGuid = Guid::New().ToString(); } // a new one, for a copy that is to go its own way

    std::string prefabGuid;

private:
    REFLECT(NestedPrefab, prefabGuid)
    REFLECT_METHODS(NestedPrefab, Reset)
};
