#pragma once

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

// When the mediation service's banner may be seen in a match: not before the player knows its mode, nor in a pause, nor
// beside a lesson's hint. The banner that players see is the store's: JSWrapper::ShowBannerCall.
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

    Routine RecreateBanner(); // shows it again a second later
    void LoadAdMobRevenueFromServer(); // what one view of a banner brings, for marketing
    float ReceivedAdMobImpressionRevenue() const { return receivedAdMobImpressionRevenue; } // -1: unknown

    static int32_t AdmobLoadCount();
    static void SetAdmobLoadCount(int32_t count);
    void SendLoadCountEvents(int32_t /*loadCount*/) {}

    std::string admobImpressionRevenueLink; // template value; empty: nobody says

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
