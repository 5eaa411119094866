#pragma once

#include "meta_ui/MatchOfferPopup.h"

// Three apples were missed: some of the misses may be forgotten.
class AmmoPopup : public MatchOfferPopup
{
public:
    static SceneObject* MakeTemplate();

protected:
    int32_t OfferedAmount() const override; // misses, which are as many shots
    int32_t PriceInGems() const override;
    void Grant() override;
    void Withdraw() override;
    const KestromIds::AdReward* VideoReward() const override { return &KestromIds::AdReward::REMOVE_MISSES; }

private:
    REFLECT(AmmoPopup)
};
