#pragma once

#include "platform/native_ads/NativeAD.h"

class Banner;
class JSWrapper;

ENUM(VideoOutcome, Earned, // to whoever watches it to its end
     AtOnce,               // nobody has to watch it
     Refused,              // there is none to show
     Unanswered)           // the platform never says how it went

// The store platform's commands to the game's host
ENUM(PlatformCommand, MoreGames = 0, Leave = 1, Terms = 2)

// Stands for the store that the game is sold in: its calls and the replies that they get. Nothing leaves the machine.
// The table SimulatedPlatform.json, the driver and tests choose what happens.
class SimulatedPlatform : public Component
{
public:
    static bool IsOnline(); // whatever the machine's network does

    void OnCreate() override;

    void CreateRewardVideo() {} // it always has one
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
    void Share(); // friends hear nothing, but it counts

    // From the table
    bool isOnline = true;
    VideoOutcome videoOutcome = VideoOutcome::Earned;
    std::vector<NativeADData> nativeADs; // texts are keys, pictures are files
    std::string nativeADPictures;        // the address before their names; empty: no ads

private:
    void Say(Ref<Banner>& banner, const std::string& words); // for a moment
    bool IsLeavingMeant(); // the first touch only asks
    void Reply(const std::string& message, const std::string& payload); // in the next frame

    Ref<Banner> leaveQuestion, storePage;

    REFLECT(SimulatedPlatform, isOnline, videoOutcome, nativeADs, nativeADPictures)
};
