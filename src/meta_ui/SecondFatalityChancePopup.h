#pragma once

#include "meta_ui/MatchOfferPopup.h"

// The player has missed an opponent who waited for the last blow: one more throw, or it falls down by itself.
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
