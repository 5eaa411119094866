#pragma once

#include "engine/Delegate.h"
#include "ui/GUIPopup.h"

class GUIButton;

// Asks whether the player would rate the game in its store.
class RatePopup : public GUIPopup
{
public:
    using RateBehaviorDelegate = Delegate<>;

    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void setRateDelegate(const RateBehaviorDelegate& rateCallback) { rateDelegate = rateCallback; }

private:
    void RateIt();

    Ref<GUIButton> buttonNoThanks, buttonRateIt;

    RateBehaviorDelegate rateDelegate;

    REFLECT(RatePopup, buttonNoThanks, buttonRateIt)
};
