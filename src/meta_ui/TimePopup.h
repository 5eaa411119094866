#pragma once

#include "meta_ui/MatchOfferPopup.h"

// Offers more time when the time of a hunt is over.
class TimePopup : public MatchOfferPopup
{
public:
    static SceneObject* MakeTemplate();

protected:
    int32_t OfferedAmount() const override; // seconds
    int32_t PriceInGems() const override;
    void Grant() override;
    void Withdraw() override;
    const KestromIds::AdReward* VideoReward() const override { return &KestromIds::AdReward::EXTEND_TIME; }

private:
    REFLECT(TimePopup)
};
