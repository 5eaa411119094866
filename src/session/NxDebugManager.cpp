#include "session/NxDebugManager.h"

#include "core/CustomGUI.h"
#include "core/GUI.h"
#include "engine/Clock.h"
#include "engine/Screen.h"
#include "platform/AppVersion.h"
#include "platform/plugins/NxAppLovinManager.h"
#include "platform/plugins/NxSupersonicManager.h"
#include "platform/plugins/NxTapdaqManager.h"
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

// Each caption is the network's first letter, then V for a video or I for an interstitial. The buttons stand in a row
// to the right of `place`.
static void ShowNetworkButtons(Rect place)
{
    const std::pair<const char*, void (*)()> buttons[] = {{"SV", &NxSupersonicManager::ShowVideo},
                                                          {"SI", &NxSupersonicManager::ShowInterstitial},
                                                          {"AV", [] { NxAppLovinManager::ShowVideo(""); }},
                                                          {"AI", [] { NxAppLovinManager::ShowInterstitial(""); }},
                                                          {"TI", &NxTapdaqManager::ShowInterstitial}};
    for (const auto& [caption, show] : buttons)
    {
        place.x += place.width;
        if (GUI::Button(place, caption))
            show();
    }
}

void NxDebugManager::CustomGUI_OnDebugGUI()
{
    const float buttonSize =
        static_cast<float>(std::min(ScreenDimentions::Width(), ScreenDimentions::Height())) / 12.8f;
    const Rect needToShowRect{0, static_cast<float>(Screen::Height()) - buttonSize, buttonSize, buttonSize};
    if (GUI::Button(needToShowRect, "ON/OFF"))
        isNeedToShow = !isNeedToShow;
    if (!isNeedToShow)
        return;
    GUI::Label({70, 30, 200, 30}, std::to_string(std::lround(1 / Clock::UnscaledDeltaTime())) + " FPS");
    GUI::Label({70, 60, 200, 30}, std::to_string(MegabytesUsed()) + " MB USED / 0 MB FREE");
    GUI::Label({70, 120, 200, 30}, std::string(appVersion) + "(0)");
    ShowNetworkButtons(needToShowRect);
}
