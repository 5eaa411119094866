#pragma once

#include "engine/SceneObject.h"

#include <algorithm>

// Activates SourceTarget only while none of the CheckTargets is active.
class DisableIfOpen : public Component
{
public:
    void OnFrame() override
    {
        const bool isAnyOpen = std::any_of(CheckTargets.begin(), CheckTargets.end(),
                                           [](const Ref<SceneObject>& target) { return target && target->IsActive(); });
        if (SourceTarget && SourceTarget->IsActive() == isAnyOpen)
            SourceTarget->SetActive(!isAnyOpen);
    }

    // Template values
    std::vector<Ref<SceneObject>> CheckTargets;
    Ref<SceneObject> SourceTarget;

private:
    REFLECT(DisableIfOpen, CheckTargets, SourceTarget)
};
