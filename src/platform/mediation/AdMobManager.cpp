/*
 * Turns match and tutorial events into calls that create, show, hide and destroy a banner, by way
 * of CVMoPubManager and NxAdmobManager. IsBannerAvailable() is the common condition: it decides
 * whether the events are listened to at all, and whether the start of a match asks for a banner.
 * The lock, which the debug buttons can set and clear, is part of that condition. Apart from this,
 * a revenue figure is downloaded on request and a load count is kept in the player's preferences.
 */
#include "platform/mediation/AdMobManager.h"

#include "core/CustomGUI.h"
#include "core/CustomPlayerPrefs.h"
#include "core/GUI.h"
#include "duel/Mode.h"
#include "engine/Screen.h"
#include "platform/mediation/AdFigures.h"
#include "platform/mediation/CVMoPubManager.h"
#include "platform/plugins/NxAdmobManager.h"
#include "progression/StatisticsManager.h"
#include "screens/Tutorial.h"
#include "session/GameManager.h"
#include "ui/GUIScreenManager.h"

#include <charconv>

void AdMobManager::OnEnable()
{
    // This is checked just once per enabling. If no banner is available at that moment, none of
    // the handlers below is attached, so the debug buttons don't appear either.
    if (!IsBannerAvailable())
        return;
    ListenWhileEnabled(GameManager::OnGameStart, &AdMobManager::GameManager_OnGameStart);
    ListenWhileEnabled(GameManager::OnGameStop, &AdMobManager::GameManager_OnGameStop);
    ListenWhileEnabled(GameManager::OnGamePause, &AdMobManager::GameManager_OnGamePause);
    ListenWhileEnabled(Tutorial::OnTutorialWillAppear, &AdMobManager::Tutorial_OnTutorialWillAppear);
    ListenWhileEnabled(Tutorial::OnTutorialClose, &AdMobManager::Tutorial_OnTutorialClose);
    ListenWhileEnabled(CustomGUI::OnDebugGUI, &AdMobManager::CustomGUI_OnDebugGUI);
}

// ---- Whether a banner is allowed ----

static bool IsModeFamiliar()
{
    // A mode that sets no isFamiliar function counts as familiar.
    const auto isFamiliar = Mode::Current().isFamiliar;
    return !isFamiliar || isFamiliar(*StatisticsManager::Instance());
}

bool AdMobManager::IsBannerAvailable() const
{
    // A player whose session count is still 0 gets no banner.
    return IsModeFamiliar() && !isBannerLocked && StatisticsManager::Instance()->TotalSeesionCount() > 0;
}

static bool IsMatchShown() { return GUIScreenManager::Instance()->ActiveScreen() == GUIScreenType::Game; }

void AdMobManager::SetIsBannerLocked(bool value)
{
    if (isBannerLocked == value)
        return;
    // The flag has to change before IsBannerAvailable() is asked below, because that method reads
    // it.
    isBannerLocked = value;
    if (isBannerLocked)
        NxAdmobManager::HideBanner();
    else if (IsBannerAvailable() && IsMatchShown())
        ShowBanner();
}

bool AdMobManager::IsBannerActive() const { return CVMoPubManager::Instance()->IsBannerCached(); }

void AdMobManager::SetIsBannerActive(bool value)
{
    // Asking for a banner while none is available, for example under the lock, takes the other
    // branch and destroys the current one.
    if (value && IsBannerAvailable())
        CVMoPubManager::Instance()->CreateBanner();
    else
        CVMoPubManager::Instance()->DestroyBanner();
}

// ---- Showing and hiding the banner ----

void AdMobManager::ShowBanner() { CVMoPubManager::Instance()->SetBannerVisibility(true); }
void AdMobManager::Tutorial_OnTutorialWillAppear() { CVMoPubManager::Instance()->SetBannerVisibility(false); }

void AdMobManager::GameManager_OnGamePause(bool isPaused)
{
    if (isPaused)
        NxAdmobManager::HideBanner();
    CVMoPubManager::Instance()->SetBannerVisibility(!isPaused);
}

Routine AdMobManager::RecreateBanner()
{
    co_await Seconds(1);
    // The match may have been left during the second of waiting.
    if (IsMatchShown())
        NxAdmobManager::ShowBanner();
}

void AdMobManager::TryInitialize() { NxAdmobManager::Initialize(); }

// ---- Revenue ----

static const std::string loadCountKey = "admob_load_count";
int32_t AdMobManager::AdmobLoadCount() { return CustomPlayerPrefs::GetInt(loadCountKey); }
void AdMobManager::SetAdmobLoadCount(int32_t count) { CustomPlayerPrefs::SetInt(loadCountKey, count); }

void AdMobManager::LoadAdMobRevenueFromServer()
{
    DownloadAdFigures(*this, admobImpressionRevenueLink, [this](const std::string& text) {
        float revenue = 0;
        // Reads a number from the start of the text: "0.5" gives 0.5, while an empty text or "abc"
        // gives -1. "inf" is parsed without an error, which is why the value must also be finite.
        const bool isNumber = std::from_chars(text.data(), text.data() + text.size(), revenue).ec == std::errc();
        receivedAdMobImpressionRevenue = isNumber && std::isfinite(revenue) ? revenue : -1;
    });
}

void AdMobManager::CustomGUI_OnDebugGUI()
{
    constexpr float width = 100, height = 50; // pixels
    // The buttons meet at the middle: on a screen 800 wide, "LockBanners" covers 300 to 400 and
    // "UnlockBanners" 400 to 500.
    const auto middle = static_cast<float>(Screen::Width()) / 2;
    if (GUI::Button({middle, 0, width, height}, "UnlockBanners"))
        SetIsBannerLocked(false);
    if (GUI::Button({middle - width, 0, width, height}, "LockBanners"))
        SetIsBannerLocked(true);
}
