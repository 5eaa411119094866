#include "platform/mediation/RewardedVideos.h"

#include "platform/mediation/Configurator.h"
#include "platform/mediation/Reflection.h"

namespace Cv::Ads
{
RewardedVideosPlacement::RewardedVideosPlacement(const std::string& adUnitId)
    : Placement("RewardedVideo", adUnitId,
                {PlacementEvent::Loaded, PlacementEvent::Failed, PlacementEvent::Expired, PlacementEvent::Shown,
                 PlacementEvent::FailedToPlay, PlacementEvent::Rewarded, PlacementEvent::Closed,
                 PlacementEvent::LeftApplication})
{
}

PlacementListener* RewardedVideosPlacement::Listener() const { return RewardedVideos::Listener; }

bool RewardedVideosPlacement::PreloadImpl()
{
    constexpr double nowhere = 99999; // degrees; an invalid latitude and longitude
    const std::vector<std::string> settings;
    const std::string keywords, location;
    Reflection::Invoke(Configurator::mediation, "RequestRewardedVideo", adUnitId, settings, keywords, location, nowhere,
                       nowhere, Configurator::GetUserId());
    return true; // an event reports the result
}

bool RewardedVideosPlacement::ShowImpl()
{
    const std::string customData;
    return Reflection::Invoke(Configurator::mediation, "ShowRewardedVideo", adUnitId, customData);
}
} // namespace Cv::Ads
