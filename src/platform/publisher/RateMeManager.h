#pragma once

#include "core/SingletonComponent.h"

// Decides whether players are asked to rate the game (at present, never), and opens its page in the store.
class RateMeManager : public SingletonComponent<RateMeManager>
{
public:
    void OnFirstFrame() override;

    static std::string TanglewickGooglePlayStoreLink();

    bool IsRateMeAvalaible() const { return false; }
    void RateAppAction(); // opens the game's page in the store
    void RatePopupShown();

private:
    void CheckIfRateIsAvailable();

    bool hasRatePopupPending = true;

    REFLECT(RateMeManager)
};
