#include "core/DebugMenu.h"

#include "core/GUI.h"
#include "core/GameSettings.h"
#include "engine/PreferencesStore.h"

REFLECT_FIELDS(DebugMenu)

void DebugMenu::OnAfterFrame()
{
    if (!GameSettings::NeedShowDebug)
        return;
    if (GUI::Button({0, 0, cellSize, cellSize}, isVisible ? "Hide" : "Show"))
        isVisible = !isVisible;
    if (!isVisible)
        return;
    if (GUI::Button({2 * cellSize, cellSize, cellSize, cellSize}, "RESET\nPREFS"))
        PreferencesStore::DeleteAll();
    if (GUI::Button({2 * cellSize, 2 * cellSize, cellSize, cellSize}, "destroy\n debug"))
        Owner()->Destroy();
}
