#include "core/CustomGUI.h"

#include "core/GameSettings.h"
#include "engine/Input.h"

REFLECT_FIELDS(CustomGUI)

void CustomGUI::OnFrame()
{
    const bool isGesture = Input::Touches().size() == 4 || Input::IsMouseButtonDown(1);
    if (isGesture && !needShowDebugSwitch && GameSettings::NeedShowDebug)
        needShowDebugGUI = !needShowDebugGUI;
    needShowDebugSwitch = isGesture;
}

void CustomGUI::OnAfterFrame()
{
    if (needShowDebugGUI && GameSettings::NeedShowDebug)
        OnDebugGUI();
}
