/*
 * Adds to Placement the rule that an interstitial is requested only when none is loading or ready.
 * Interstitials creates the placements, which their callers then own, and holds the one listener
 * they share.
 */
#pragma once

#include "platform/mediation/Placement.h"

#include <memory>

namespace Cv::Ads
{
// Interstitials from the mediation service. They are only loaded, never shown.
class InterstitialsPlacement : public Placement
{
public:
    explicit InterstitialsPlacement(const std::string& adUnitId);

    // False also covers a request that was skipped because an ad is already there or on its way.
    bool Preload() override { return !IsLoading() && !IsReady() && Placement::Preload(); }

private:
    bool PreloadImpl() override;
    PlacementListener* Listener() const override;
};

class Interstitials
{
public:
    static void SetListener(PlacementListener* listener) { Listener = listener; }
    static std::unique_ptr<InterstitialsPlacement> CreateMoPubPlacement(const std::string& adUnitId)
    {
        return std::make_unique<InterstitialsPlacement>(adUnitId);
    }

private:
    friend InterstitialsPlacement;
    static inline Ref<PlacementListener> Listener;
};
} // namespace Cv::Ads
