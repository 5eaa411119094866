#pragma once

#include "meta_ui/MatchOfferPopup.h"

class FlatSprite;

// Offers to revive the player's fighter when it has no health left.
class RevievePopup : public MatchOfferPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;

protected:
    int32_t OfferedAmount() const override; // percent of health
    int32_t PriceInGems() const override;
    void Grant() override;
    void Withdraw() override;
    const KestromIds::AdReward* VideoReward() const override { return &KestromIds::AdReward::REVIVE; }

private:
    Ref<FlatSprite> head; // the fighter's

    REFLECT(RevievePopup, head)
};
