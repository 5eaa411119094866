/*
 * Remembers across sessions that a rating request is due, and builds the store address for the
 * button that opens it.
 */
#include "platform/publisher/RateMeManager.h"

#include "core/BundlePrefix.h"
#include "core/CustomPlayerPrefs.h"
#include "core/Scheduler.h"
#include "platform/JSWrapper.h"
#include "platform/publisher/PublisherPages.h"
#include "progression/StatisticsManager.h"

static const std::string pendingKey = "rate_pending";

void RateMeManager::OnFirstFrame()
{
    constexpr float delay = 5; // seconds of game time
    hasRatePopupPending = CustomPlayerPrefs::GetInt(pendingKey) == 1;
    // Once the flag has been saved, later starts find 1 and need no timer.
    if (!hasRatePopupPending)
        Scheduler::Instance()->CallMethodWithDelay(this, {{this, &RateMeManager::CheckIfRateIsAvailable}}, delay);
}

void RateMeManager::CheckIfRateIsAvailable()
{
    hasRatePopupPending = true;
    CustomPlayerPrefs::SetInt(pendingKey, 1);
}

void RateMeManager::RatePopupShown()
{
    // The number of wins is part of the key: at 7 wins, "rate_game7" is set to 1.
    CustomPlayerPrefs::SetInt("rate_game" + std::to_string(StatisticsManager::Instance()->WinsCount()), 1);
}

std::string RateMeManager::TanglewickGooglePlayStoreLink()
{
    // The two parts are joined without a separator, so storeLink must end exactly where the
    // identifier begins.
    return PublisherPages::Instance()->storeLink + BundlePrefix::BundleID();
}

void RateMeManager::RateAppAction() { JSWrapper::inst()->OpenURL(TanglewickGooglePlayStoreLink()); }
