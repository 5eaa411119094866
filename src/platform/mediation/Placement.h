#pragma once

#include "engine/Ref.h"
#include "engine/Reflect.h"

#include <map>
#include <string>
#include <vector>

namespace Cv::Ads
{
ENUM(PlacementState, None = 0, Loading = 1, Ready = 2, RequestingShow = 3, Showing = 4)

// What the mediation service reports about an ad
ENUM(PlacementEvent, Loaded, Failed, Expired, Shown, FailedToPlay, Clicked, Rewarded, LeftApplication, Closed)

class Placement;

class PlacementListener
{
public:
    virtual ~PlacementListener() = default;
    // `currency` and `amount` only matter for PlacementEvent::Rewarded.
    virtual void OnPlacementEvent(const Placement& placement, PlacementEvent event, const std::string& currency,
                                  int32_t amount) = 0;
};

// A place for ads from the mediation service. It has one ad at a time, which is first loaded and then shown.
class Placement : public Referable
{
public:
    ~Placement() override;

    PlacementState State() const { return state; }
    bool IsLoading() const { return state == PlacementState::Loading; }
    bool IsReady() const { return state == PlacementState::Ready; }
    bool IsRequestingShow() const { return state == PlacementState::RequestingShow; }
    bool IsShowing() const { return state == PlacementState::Showing; }

    // These return false if loading or showing couldn't start.
    virtual bool Preload();
    bool Show();

    std::map<std::string, std::string> CustomParams;

protected:
    // kind: the service's name for this kind of ad, for example "Interstitial"
    Placement(std::string kind, std::string adUnitId, const std::vector<PlacementEvent>& events);

    virtual bool PreloadImpl() = 0;
    virtual bool ShowImpl() { return false; }
    virtual PlacementListener* Listener() const = 0;

    std::string adUnitId;

private:
    void Hear(PlacementEvent event, const std::string& currency, int32_t amount);
    bool TryStep(PlacementState meanwhile, bool (Placement::*step)());
    bool Refuse(std::string_view what, bool answer) const;

    std::string kind;
    std::vector<PlacementEvent> events; // events that the placement listens to
    PlacementState state = PlacementState::None;
};
} // namespace Cv::Ads
