#pragma once

#include "meta_ui/MatchOfferPopup.h"

// A hunt's time is over: it may be longer.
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
