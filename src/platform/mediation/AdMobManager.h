#pragma once

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

// Shows and hides the mediation service's banner in matches. The game never sets this service up, so no banner appears.
class AdMobManager : public SingletonComponent<AdMobManager>
{
public:
    void OnEnable() override;

    bool IsBannerAvailable() const;
    bool IsBannerLocked() const { return isBannerLocked; }
    void SetIsBannerLocked(bool value);
    bool IsBannerActive() const;
    void SetIsBannerActive(bool value);
    void ShowBanner();
    void TryInitialize();

    Routine RecreateBanner(); // waits a second first
    void LoadAdMobRevenueFromServer(); // the revenue from one view of a banner
    float ReceivedAdMobImpressionRevenue() const { return receivedAdMobImpressionRevenue; } // -1: unknown

    static int32_t AdmobLoadCount();
    static void SetAdmobLoadCount(int32_t count);
    void SendLoadCountEvents(int32_t /*loadCount*/) {}

    std::string admobImpressionRevenueLink; // template value; empty: the revenue stays unknown

private:
    void GameManager_OnGameStart() { SetIsBannerActive(IsBannerAvailable()); }
    void GameManager_OnGameStop() { SetIsBannerActive(false); }
    void GameManager_OnGamePause(bool isPaused);
    void Tutorial_OnTutorialWillAppear();
    void Tutorial_OnTutorialClose() { ShowBanner(); }
    void CustomGUI_OnDebugGUI();

    bool isBannerLocked = false;
    float receivedAdMobImpressionRevenue = -1;

    REFLECT(AdMobManager, admobImpressionRevenueLink)
};
