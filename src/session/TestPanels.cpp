#include "session/TestPanels.h"

#include "core/GUI.h"
#include "platform/plugins/NxAppLovinManager.h"
#include "platform/plugins/NxSupersonicManager.h"
#include "platform/plugins/NxTapdaqManager.h"
#include "platform/publisher/CompanyInfoManager.h"
#include "platform/publisher/GameRate.h"
#include "platform/telemetry/AdjustManager.h"

// Each panel has its own column, so that all can be seen at once.
static bool PanelButton(float column, float row, const std::string& caption)
{
    constexpr float width = 200, height = 80; // pixels
    return GUI::Button({(column + 1) * width, (row + 2) * height, width, height}, caption);
}

void TestAdNetworks::OnAfterFrame()
{
    if (PanelButton(0, 0, "Init Supersonic"))
        NxSupersonicManager::Initialize();
    if (PanelButton(0, 1, "Init AppLovin"))
        NxAppLovinManager::Initialize();
    if (PanelButton(0, 2, "Init Tapdaq"))
        NxTapdaqManager::Initialize();
}

void TestAttribution::OnAfterFrame()
{
    if (PanelButton(1, 0, "Login"))
        AdjustManager::Instance()->TrackEvent(AdjustManager::EventTokens::GAME_LOGIN);
    if (PanelButton(1, 1, "Video viewed"))
        AdjustManager::Instance()->TrackVideoAdViewed();
    if (PanelButton(1, 2, "Two wins"))
        AdjustManager::Instance()->TrackMatchWin(2);
}

void TestPublisherScreens::OnAfterFrame()
{
    CompanyInfoManager* pages = CompanyInfoManager::Instance();
    if (!pages)
        return; // the publisher's managers are created in the game's first frame
    if (PanelButton(2, 0, "Company info"))
        pages->DisplayCorporateInfo();
    if (PanelButton(2, 1, "More games"))
        pages->DisplayMoreGamesPage();
    if (PanelButton(2, 2, "Rate"))
        GameRate::Instance()->ShowPopupOnConditions();
    PanelButton(2, 3, "News feed"); // does nothing: the menu has the button for it
}
