/*
 * Shows the popup when the subclass's conditions allow it, and keeps a count per game version in
 * the preferences.
 */
#include "platform/publisher/RateManager.h"

#include "engine/PreferencesStore.h"
#include "engine/SceneObject.h"
#include "platform/publisher/CApiRateImplementation.h"

void RateManager::OnCreate()
{
    instance = this;
    implementation = Owner()->Add<CApiRateImplementation>();
    // A new version has a new key, so its count starts at 0.
    numPopupsShownInCurrentVersion = PreferencesStore::GetInt(ShownCountKey(), 0);
}

void RateManager::ShowPopupOnConditions(const std::string& identifier)
{
    if (!RateIsEnabled() || !ConditionsAreMet())
        return;
    // Set before the call below, so events that arrive during that call can still change the flag.
    isShowingPopup = implementation->CanShowRatePopup();
    if (identifier.empty())
        implementation->ShowRatePopup();
    else
        implementation->ShowRatePopupWithId(identifier);
}

void RateManager::PopupDidAppearBehaviour()
{
    isShowingPopup = true;
    PreferencesStore::SetInt(ShownCountKey(), ++numPopupsShownInCurrentVersion);
    OnPopupShown();
}

void RateManager::PopupDidDisappearBehaviour()
{
    isShowingPopup = false;
    OnPopupDismissed();
}
