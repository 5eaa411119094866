/*
 * Supplies what the general Placement needs for interstitials: the events to follow, the listener
 * and the native call that starts loading.
 */
#include "platform/mediation/Interstitials.h"

#include "platform/mediation/Configurator.h"
#include "platform/mediation/Reflection.h"

namespace Cv::Ads
{
InterstitialsPlacement::InterstitialsPlacement(const std::string& adUnitId)
    : Placement("Interstitial", adUnitId,
                {PlacementEvent::Loaded, PlacementEvent::Failed, PlacementEvent::Shown, PlacementEvent::Closed,
                 PlacementEvent::Clicked, PlacementEvent::Expired})
{
}

// Looked up at each call, so a listener set after the placement was created still counts.
PlacementListener* InterstitialsPlacement::Listener() const { return Interstitials::Listener; }

bool InterstitialsPlacement::PreloadImpl()
{
    const std::string keywords, location;
    Reflection::Invoke(Configurator::mediation, "RequestInterstitial", adUnitId, keywords, location);
    return true; // an event reports the result
}
} // namespace Cv::Ads
