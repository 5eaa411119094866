#pragma once

#include "core/Guid.h"
#include "engine/Component.h"

// Identifies a template that is part of another template.
class NestedPrefab : public Component
{
public:
    void Reset() { prefabGuid = Guid::New().ToString(); }

    std::string prefabGuid;

private:
    REFLECT(NestedPrefab, prefabGuid)
    REFLECT_METHODS(NestedPrefab, Reset)
};
