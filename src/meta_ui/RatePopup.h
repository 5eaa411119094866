#pragma once

#include "ui/GUIPopup.h"

#include <functional>

class GUIButton;

// Asks whether the player would rate the game in its store.
class RatePopup : public GUIPopup
{
public:
    using RateBehaviorDelegate = std::function<void()>;

    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void setRateDelegate(const RateBehaviorDelegate& rateCallback) { rateDelegate = rateCallback; }

private:
    void RateIt();

    Ref<GUIButton> buttonNoThanks, buttonRateIt;

    RateBehaviorDelegate rateDelegate;

    REFLECT(RatePopup, buttonNoThanks, buttonRateIt)
};
