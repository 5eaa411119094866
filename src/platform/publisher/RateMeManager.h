#pragma once

#include "core/SingletonComponent.h"

// Whether players are to be asked how they like the game, and the way to its page in the store. They never are.
class RateMeManager : public SingletonComponent<RateMeManager>
{
public:
    void OnFirstFrame() override;

    static std::string TanglewickGooglePlayStoreLink();

    bool IsRateMeAvalaible() const { return false; }
    void RateAppAction(); // opens that page
    void RatePopupShown();

private:
    void CheckIfRateIsAvailable();

    bool hasRatePopupPending = true;

    REFLECT(RateMeManager)
};
