#include "DriverCommands.h"

#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "platform/AdvertisingManager.h"
#include "platform/JSWrapper.h"
#include "platform/SimulatedPlatform.h"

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
    else
        throw DriverError("the store can't be " + behaviour);
    return behaviour;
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
    DriverCommands::Adder({"store", "online|offline|Earned|AtOnce|Refused|Unanswered",
                           "chooses how the simulated store behaves, and how its videos end", ChooseStore}),
    DriverCommands::Adder({"window", "WIDTH HEIGHT", "makes the window so large, in pixels", ResizeWindow}),
};
static const DriverCommands::StateAdder videos("videos", [] {
    return nlohmann::json{{"earned", earnedVideos}, {"lost", lostVideos}};
});
