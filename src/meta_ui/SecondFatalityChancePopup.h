#pragma once

#include "meta_ui/MatchOfferPopup.h"

// Offers one more throw when the player has missed a beaten opponent who still stands. If the player declines, the
// opponent falls anyway.
class SecondFatalityChancePopup : public MatchOfferPopup
{
public:
    static SceneObject* MakeTemplate();

protected:
    int32_t PriceInGems() const override;
    void Grant() override;
    void Decline() override;
    void Withdraw() override;

private:
    REFLECT(SecondFatalityChancePopup)
};
