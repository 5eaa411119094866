#pragma once

#include "platform/mediation/Placement.h"

#include <memory>

namespace Cv::Ads
{
class RewardedVideosPlacement : public Placement
{
public:
    explicit RewardedVideosPlacement(const std::string& adUnitId);

private:
    bool PreloadImpl() override;
    bool ShowImpl() override;
    PlacementListener* Listener() const override;
};

class RewardedVideos
{
public:
    static void SetListener(PlacementListener* listener) { Listener = listener; }
    static std::unique_ptr<RewardedVideosPlacement> CreteMoPubPlacement(const std::string& adUnitId)
    {
        return std::make_unique<RewardedVideosPlacement>(adUnitId);
    }

private:
    friend RewardedVideosPlacement;
    static inline Ref<PlacementListener> Listener;
};
} // namespace Cv::Ads
