#pragma once

#include "core/SingletonComponent.h"

// Buttons in the corner of the screen, shown only if GameSettings.csv allows debugging.
class DebugMenu : public SingletonComponent<DebugMenu>
{
public:
    void OnAfterFrame() override;

private:
    static constexpr float cellSize = 80; // pixels

    bool isVisible = false;

    REFLECT_IN_SOURCE(DebugMenu)
};
