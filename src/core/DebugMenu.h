#pragma once

#include "core/SingletonComponent.h"

// Buttons in the corner of a build that may be debugged.
class DebugMenu : public SingletonComponent<DebugMenu>
{
public:
    void OnAfterFrame() override;

private:
    static constexpr float cellSize = 80; // pixels

    bool isVisible = false;

    REFLECT_IN_SOURCE(DebugMenu)
};
