#include "GameTest.h"
#include "OtherSide.h"
#include "core/GameType.h"
#include "platform/AdvertisingManager.h"
#include "platform/mediation/AdMobManager.h"
#include "platform/mediation/BannerWidthAdapter.h"
#include "platform/mediation/CVMoPubManager.h"
#include "platform/mediation/SuperSonicManager.h"
#include "platform/plugins/NxSupersonicManager.h"
#include "progression/StatisticsManager.h"
#include "render/ColorQuad.h"
#include "screens/Tutorial.h"
#include "session/GameManager.h"
#include "sound/AudioManager.h"
#include "ui/GUIPopupManager.h"

#include <fstream>

// The publisher's ad units, with a mediation service that the test simulates.
class MediationTest : public GameTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 1}));
        Run(0.1f);
    }

    void SetUpTheService()
    {
        service.takesAll = true;
        service.answers["IsNetworkSupported"] = true;
        Units().InitializeSdk();
        Units().InitializeInterstitials();
        Units().InitializeVideoAds();
        ASSERT_TRUE(Units().IsMoPubInitialized());
        service.TakeCalls();
    }

    static CVMoPubManager& Units() { return *CVMoPubManager::Instance(); }
    // A callback that adds the answer to `answers`: + for a video, - for none.
    Action<bool> Asker()
    {
        return [this](bool isThere) { answers += isThere ? '+' : '-'; };
    }
    void Tell(const std::string& event, const NativeValues& values = {"", 0})
    {
        service.Raise(event, values);
        Run(0.04f);
    }

    OtherSide service;
    std::string answers;
};

TEST_F(MediationTest, WithoutAServiceNobodyWaits)
{
    Units().InitializeSdk();
    Units().InitializeVideoAds();
    EXPECT_FALSE(Units().IsMoPubInitialized());
    Units().ShowRewardedVideoAd(Asker());
    EXPECT_EQ(answers, "-");
    Units().RequestRewardedVideoAd(Asker());
    Run(19);
    EXPECT_EQ(answers, "-");
    Units().RequestRewardedVideoAd(Asker());
    EXPECT_EQ(answers, "--") << "the earlier asker, as a later one came";
    Run(21);
    EXPECT_EQ(answers, "---");
}

struct VideoListener : Component
{
    void OnFinish(bool isWatched) { heard += isWatched ? "watched " : "lost "; }
    std::string heard;
    REFLECT(VideoListener)
};

TEST_F(MediationTest, AVideoIsLoadedShownAndRewarded)
{
    ASSERT_NO_FATAL_FAILURE(SetUpTheService());
    auto* game = SceneObject::Create("Listener")->Add<VideoListener>();
    AdvertisingManager::OnVideoAdFinish += {game, &VideoListener::OnFinish};

    Units().RequestRewardedVideoAd(Asker());
    EXPECT_EQ(service.TakeCalls(), "MoPub.RequestRewardedVideo('', 0 texts, '', '', 99999.000000, 99999.000000, '')\n");
    Tell("OnRewardedVideoFailed");
    EXPECT_EQ(answers, "-");
    Units().RequestRewardedVideoAd(Asker());
    Tell("OnRewardedVideoLoaded");
    EXPECT_EQ(answers, "-+");
    service.TakeCalls();

    Units().ShowRewardedVideoAd(Asker());
    EXPECT_EQ(service.TakeCalls(), "MoPub.ShowRewardedVideo('', '')\n");
    Clock::SetTimeScale(0); // events must also arrive while the game is paused
    Tell("OnRewardedVideoShown");
    Tell("OnRewardedVideoRewarded", {"gems", 5});
    Tell("OnRewardedVideoClosed");
    Clock::SetTimeScale(1);
    EXPECT_EQ(answers, "-++");
    EXPECT_EQ(game->heard, "watched ");
    Units().ShowRewardedVideoAd(Asker());
    EXPECT_EQ(answers, "-++-") << "it is over";
}

TEST_F(MediationTest, AConsentWaitsForTheService)
{
    ASSERT_NO_FATAL_FAILURE(SetUpTheService());
    Units().SetTargetedAdsConsent(true);
    EXPECT_EQ(service.TakeCalls().find("GrantConsent"), std::string::npos);
    service.answers["get_IsSdkInitialized"] = true;
    Tell("OnSdkInitialized", {}); // the consent manager then revokes the consent, since the player hasn't agreed yet
    const std::string calls = service.TakeCalls();
    EXPECT_LT(calls.find("MoPub.GrantConsent()"), calls.find("MoPub.RevokeConsent()"));

    Units().SetTargetedAdsConsent(true);
    EXPECT_EQ(service.TakeCalls(), "MoPub.get_IsSdkInitialized()\nMoPub.GrantConsent()\nTapjoy.SetUserConsent('1')\n"
                                   "Soomla.SetUserConsent(yes)\nNativeNetwork.SetConsent(yes, yes)\n");
    Units().SetTargetedAdsConsent(false);
}

TEST_F(MediationTest, ABannerIsThereUntilItIsDestroyed)
{
    ASSERT_NO_FATAL_FAILURE(SetUpTheService());
    Units().DestroyBanner(); // has no effect, as there is no banner
    Units().onAdLoadedEvent("strip", 50);
    EXPECT_FALSE(Units().IsBannerVisible());
    Units().SetBannerVisibility(true);
    EXPECT_TRUE(Units().IsBannerVisible());
    Units().DestroyBanner();
    EXPECT_FALSE(Units().IsBannerVisible());
    EXPECT_EQ(service.TakeCalls(), "MoPub.DestroyBanner('strip')\n");
}

TEST_F(MediationTest, AnAdvertisementGivesBackTheGameAsItWas)
{
    SuperSonicManager* ads = SuperSonicManager::Instance();
    ads->ShowVideo(Asker());
    EXPECT_EQ(answers, "-") << "there is none";
    EXPECT_TRUE(GUIPopupManager::Instance()->ActivePopup());

    service.answers["NxSupersonicIsVideoAvailable"] = true;
    const struct
    {
        const char* name;
        bool isInMenu; // before the first match, when the game counts as paused
        void (*end)();
        char answer;
    } cases[] = {{"watched", false, [] { NxSupersonicManager::VideoDidDismiss(true); }, '+'},
                 {"refused", true, [] { NxSupersonicManager::VideoDidPresent(false); }, '-'},
                 {"silent", false, [] { Run(20.1f); }, '-'}};
    for (const auto& [name, isInMenu, end, answer] : cases)
    {
        answers.clear();
        GameManager::Instance()->SetIsGamePaused(isInMenu);
        ads->ShowVideo(Asker());
        EXPECT_TRUE(GameManager::Instance()->IsGamePaused() && AudioManager::Instance()->IsMuteSounds()) << name;
        EXPECT_FALSE(ads->IsVideoAvailable()) << "one at a time";
        end();
        EXPECT_EQ(answers, std::string(1, answer)) << name;
        EXPECT_EQ(GameManager::Instance()->IsGamePaused(), isInMenu) << name;
        EXPECT_FALSE(AudioManager::Instance()->IsMuteSounds()) << name;
    }
}

TEST_F(MediationTest, ANetworksInterstitialIsShowingFromTheRequestToItsEnd)
{
    AdvertisingManager* ads = AdvertisingManager::Instance();
    const struct
    {
        const char* name;
        void (*end)();
    } cases[] = {{"closed", [] { CVAdsManager::OnInterstitialFinish(); }},
                 {"refused", [] { CVAdsManager::OnInterstitialShow(false); }},
                 {"silent", [] { Run(20.1f); }}};
    for (const auto& [name, end] : cases)
    {
        ads->ShowInterstitialForAd(AdvertisingManager::AdType::SuperSonic);
        EXPECT_TRUE(ads->IsAdsShowing()) << name;
        end();
        EXPECT_FALSE(ads->IsAdsShowing()) << name;
    }

    CVAdsManager::OnInterstitialShow(true);
    ads->ShowInterstitialForAd(AdvertisingManager::AdType::AppLovin);
    EXPECT_TRUE(AudioManager::Instance()->IsMuteSounds()) << "the first one still covers the game";
    CVAdsManager::OnInterstitialFinish();
}

TEST_F(MediationTest, WeightsSayWhichNetworkIsAskedFirst)
{
    using Networks = std::vector<AdvertisingManager::AdType>;
    constexpr auto first = AdvertisingManager::AdType::SuperSonic, second = AdvertisingManager::AdType::AppLovin;
    const struct
    {
        const char* weights;
        Networks order;
    } cases[] = {{"0\n1000\n", {second, first}},
                 {"3\n0", {first, second}},
                 {"0\n1001", {first, second}},
                 {"0\n1.5", {first, second}},
                 {"0\n0", {}},
                 {"[@comment] one\n7", {first}}};
    AdvertisingManager* ads = AdvertisingManager::Instance();
    const std::string file = testing::TempDir() + "weights.txt";
    ads->adPriorityLink = "file://" + file;
    for (const auto& [weights, order] : cases)
    {
        std::ofstream(file) << weights;
        ads->LoadAdPriorityFromServer();
        Run(0.1f);
        EXPECT_EQ(ads->AdPriority(), order) << weights;
    }
    ads->FillUserAdPriority({});
    EXPECT_EQ(ads->AdPriority(), Networks{first}) << "the last one stays";
}

TEST_F(MediationTest, ABannerComesOnceThePlayerKnowsTheMode)
{
    const AdMobManager* banners = AdMobManager::Instance();
    GameManager::Instance()->SetCurrentGameType(GameType::VSComputer);
    for (const auto& [matches, isAvailable] : {std::pair{1, false}, {2, true}})
    {
        StatisticsManager::Instance()->SetMathesCount(matches);
        EXPECT_EQ(banners->IsBannerAvailable(), isAvailable);
    }
    AdMobManager::Instance()->SetIsBannerLocked(true);
    EXPECT_FALSE(banners->IsBannerAvailable());
}

TEST_F(MediationTest, ABannerGivesWayToPausesAndLessonsAndGoesWithTheMatch)
{
    ASSERT_NO_FATAL_FAILURE(SetUpTheService());
    StatisticsManager::Instance()->SetMathesCount(2);
    AdMobManager* banners = AdMobManager::Instance();
    // At the first launch, the manager listens to matches only after it is enabled again.
    banners->SetEnabled(false);
    banners->SetEnabled(true);
    EnterMatch();
    Units().onAdLoadedEvent("strip", 50);

    for (const bool isPaused : {true, false})
    {
        GameManager::Instance()->SetIsGamePaused(isPaused);
        EXPECT_EQ(Units().IsBannerVisible(), !isPaused);
    }
    Tutorial::OnTutorialWillAppear();
    EXPECT_FALSE(Units().IsBannerVisible());
    Tutorial::OnTutorialClose();
    EXPECT_TRUE(Units().IsBannerVisible());

    banners->SetIsBannerLocked(true);
    Units().SetBannerVisibility(false);
    banners->SetIsBannerLocked(false);
    EXPECT_TRUE(Units().IsBannerVisible()) << "it is allowed again";

    const auto isDestroyed = [this] { return service.TakeCalls().find("DestroyBanner('strip')") != std::string::npos; };
    EXPECT_FALSE(isDestroyed());
    GameManager::Instance()->StopGame();
    EXPECT_TRUE(isDestroyed());

    Units().onAdLoadedEvent("strip", 50);
    StatisticsManager::Instance()->SetMathesCount(0);
    EnterMatch();
    EXPECT_TRUE(isDestroyed()) << "a beginner's match starts without one";
}

TEST_F(MediationTest, ABannersAreaIsAsWideAsTheScreen)
{
    SceneObject* area = SceneObject::Create("Area");
    area->Add<ColorQuad>()->SetSize({327, 50});
    area->Add<BannerWidthAdapter>();
    Run(0.02f);
    EXPECT_EQ(area->Get<ColorQuad>()->Size(), (Vector2{1308, 200}));
}
