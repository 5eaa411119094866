#include "DriverCommands.h"

#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "platform/AdvertisingManager.h"
#include "platform/JSWrapper.h"
#include "platform/SimulatedPlatform.h"
#include "platform/consent/GDPR.h"
#include "platform/publisher/CApiNewsfeedImplementation.h"

#include <array>

static int32_t earnedVideos = 0, lostVideos = 0;

static std::string ShowVideo(DriverArguments&)
{
    AdvertisingManager::Instance()->ShowVideo([](bool isEarned) { (isEarned ? earnedVideos : lostVideos)++; });
    return "asked for";
}

static std::string ChooseStore(DriverArguments& arguments)
{
    auto* platform = JSWrapper::inst()->Owner()->Get<SimulatedPlatform>();
    const std::string behaviour = arguments.Text("BEHAVIOUR");
    if (behaviour == "online" || behaviour == "offline")
        platform->isOnline = behaviour == "online";
    else if (const auto outcome = EnumFromName<VideoOutcome>(behaviour))
        platform->videoOutcome = *outcome;
    else if (behaviour == "billboards")
    {
        platform->nativeADPictures = arguments.Text("ADDRESS");
        JSWrapper* store = JSWrapper::inst();
        store->ConfigList[static_cast<size_t>(store->Platform)]["native"] = behaviour;
        store->CreateNativeADs();
    }
    else
        throw DriverError("the store can't be " + behaviour);
    return behaviour;
}

// Simulates an answer of the publisher's service, after which the game asks the player for a consent.
static std::string AskForConsent(DriverArguments& arguments)
{
    using GDPR::ConsentState, GDPR::ConsentType;
    const std::string about = arguments.Text("ABOUT");
    if (about != "privacy" && about != "ads")
        throw DriverError("nobody asks for a consent to " + about);
    const auto record = [](ConsentType type, bool isAsked) {
        return GDPRMobileImplementation::MarshaledConsentData{
            .type = static_cast<int32_t>(type),
            .state = static_cast<int32_t>(isAsked ? ConsentState::NotSeen : ConsentState::Answered),
            .shouldAskConsent = isAsked};
    };
    const std::array records{record(ConsentType::PrivacyPolicy, about == "privacy"),
                             record(ConsentType::TargetedAds, about == "ads")};
    GDPRMobileImplementation::ConsentsResponseNativeCallback(GDPR::FetchConsentResult::Success, records.data(),
                                                             records.size());
    return "asked";
}

static std::string ReportNews(DriverArguments& arguments)
{
    CApiNewsfeedImplementation::UnreadMessagesCountChangedCallback(static_cast<uint32_t>(arguments.Whole("UNREAD")));
    CApiNewsfeedImplementation::AvailabilityChangedCallback(1);
    return "reported";
}

static std::string ResizeWindow(DriverArguments& arguments)
{
    const int64_t width = arguments.Whole("WIDTH"), height = arguments.Whole("HEIGHT");
    if (std::min(width, height) < 100 || std::max(width, height) > 4000)
        throw DriverError("a window has 100 to 4000 pixels each way");
    Screen::Resize(static_cast<int32_t>(width), static_cast<int32_t>(height));
    return "resized";
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder(
        {"video", "", "asks for a rewarded video, as an offer does; `state` counts the answers", ShowVideo}),
    DriverCommands::Adder({"store", "online|offline|Earned|AtOnce|Refused|Unanswered|billboards ADDRESS",
                           "chooses how the simulated store behaves, how its videos end, or where its billboards' "
                           "pictures are, such as a server of build/assets/ads",
                           ChooseStore}),
    DriverCommands::Adder(
        {"consent", "privacy|ads", "asks, in the menu, for the player's consent to that", AskForConsent}),
    DriverCommands::Adder({"news", "UNREAD", "so many messages on the news board haven't been read", ReportNews}),
    DriverCommands::Adder({"window", "WIDTH HEIGHT", "makes the window so large, in pixels", ResizeWindow}),
};
static const DriverCommands::StateAdder videos("videos", [] {
    return nlohmann::json{{"earned", earnedVideos}, {"lost", lostVideos}};
});
