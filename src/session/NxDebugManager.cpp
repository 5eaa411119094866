#include "session/NxDebugManager.h"

#include "core/CustomGUI.h"
#include "core/GUI.h"
#include "engine/Clock.h"
#include "engine/Screen.h"
#include "platform/AppVersion.h"
#include "ui/ScreenDimentions.h"

#include <cmath>
#include <malloc.h>

REFLECT_FIELDS(NxDebugManager, isNeedToShow)

void NxDebugManager::OnEnable() { ListenWhileEnabled(CustomGUI::OnDebugGUI, &NxDebugManager::CustomGUI_OnDebugGUI); }

static size_t MegabytesUsed()
{
    const auto heap = mallinfo2();
    return (heap.arena + heap.hblkhd) / 1'048'576;
}

void NxDebugManager::CustomGUI_OnDebugGUI()
{
    const float buttonSize =
        static_cast<float>(std::min(ScreenDimentions::Width(), ScreenDimentions::Height())) / 12.8f;
    const float height = static_cast<float>(Screen::Height());
    if (GUI::Button({0, height - buttonSize, buttonSize, buttonSize}, "ON/OFF"))
        isNeedToShow = !isNeedToShow;
    if (!isNeedToShow)
        return;
    GUI::Label({70, 30, 200, 30}, std::to_string(std::lround(1 / Clock::UnscaledDeltaTime())) + " FPS");
    GUI::Label({70, 60, 200, 30}, std::to_string(MegabytesUsed()) + " MB USED / 0 MB FREE");
    GUI::Label({70, 120, 200, 30}, std::string(appVersion) + "(0)");
}
