#pragma once

#include "meta_ui/MatchOfferPopup.h"

// Offers more shots after three misses in apple shooting.
class AmmoPopup : public MatchOfferPopup
{
public:
    static SceneObject* MakeTemplate();

protected:
    int32_t OfferedAmount() const override; // misses that are removed; each gives another shot
    int32_t PriceInGems() const override;
    void Grant() override;
    void Withdraw() override;
    const KestromIds::AdReward* VideoReward() const override { return &KestromIds::AdReward::REMOVE_MISSES; }

private:
    REFLECT(AmmoPopup)
};
