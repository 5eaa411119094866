#pragma once

#include "platform/native_ads/NativeAD.h"

class Banner;
class JSWrapper;

ENUM(VideoOutcome, Earned, // a video is shown, and watching it to its end earns the reward
     AtOnce,               // the reward is earned at once, without a video
     Refused,              // there is no video to show
     Unanswered)           // a video is shown, but the platform never reports the outcome

// Commands that the game gives to the store platform
ENUM(PlatformCommand, MoreGames = 0, Leave = 1, Terms = 2)

// Simulates the platform of the store that the game is sold in: its functions and its replies. Nothing is sent to a
// real store. The table SimulatedPlatform.json, the driver (tools/drive) and tests set how it behaves.
class SimulatedPlatform : public Component
{
public:
    static bool IsOnline(); // the simulated connection, not the machine's real one

    void OnCreate() override;

    void CreateRewardVideo() {} // nothing has to be loaded
    bool IsRewardVideoReady() const { return isOnline; }
    void ShowRewardVideo();
    void ShowInterstitial() {}
    void ShowBanner(bool) {}
    void ShowNativeBannerAD(bool) {}
    void CreateNativeAD(const std::string& unitID);
    void ReportNativeADShow(const std::string& /*unitID*/, const std::string& /*adId*/) {}
    void ReportNativeADClick(const std::string& /*unitID*/, const std::string& /*adId*/) {}
    void TrackEvent(const std::string& /*eventName*/, const std::string& /*eventParams*/) {}
    void ExecuteCmd(PlatformCommand command);
    void OpenURL(const std::string& address); // in the browser, if the page is outside the store
    void Share(); // shares nothing, but reports success

    // From SimulatedPlatform.json
    bool isOnline = true;
    VideoOutcome videoOutcome = VideoOutcome::Earned;
    std::vector<NativeADData> nativeADs; // title and desc are text keys, pictures are file names
    std::string nativeADPictures;        // the address that is put before the file names; empty: no ads

private:
    void Say(Ref<Banner>& banner, const std::string& words); // shows the words for a moment
    bool IsLeavingMeant(); // asks the player; true if called again while the question is shown
    void Reply(const std::string& message, const std::string& payload); // sends the message a moment later

    Ref<Banner> leaveQuestion, storePage;

    REFLECT(SimulatedPlatform, isOnline, videoOutcome, nativeADs, nativeADPictures)
};
