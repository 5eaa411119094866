#include "platform/GDPRManager.h"

#include "platform/publisher/CorvaneUtils.h"
#include "platform/telemetry/GameKestrom.h"
#include "ui/GUIPopupManager.h"

using namespace KestromIds;

void GDPRManager::SetTargetedAdsConsent(bool value)
{
    targetedAdsConsent = value;
    CorvaneUtils::SetGDPRConsentForThirdPartyProviders(isRelevant, value);
}

static GDPRPopup* Ask(PopupType type, bool isOnTop)
{
    GUIPopup* popup = GUIPopupManager::Instance()->ShowPopup(type, true, nullptr, isOnTop, isOnTop);
    return popup ? popup->As<GDPRPopup>() : nullptr;
}

GDPRPopup* GDPRManager::ShowPrivacyPolicyPopup() { return Ask(PopupType::PrivacyPolicyPopup, true); }

GDPRPopup* GDPRManager::ShowIntroTargetedAdsPopup()
{
    GameKestrom::Instance()->TrackPrivacyPolicyConsent(GDPRStep::IMPRESSION,
                                                       GDPRContext::PRIVACY_POLICY_WITH_AD_CONSENT);
    return Ask(PopupType::TargetedAdsPopupIntro, true);
}

GDPRPopup* GDPRManager::ShowSettingsTargetedAdsPopup()
{
    GameKestrom::Instance()->TrackPrivacyPolicyConsent(GDPRStep::IMPRESSION, GDPRContext::SETTINGS_POPUP);
    return Ask(PopupType::TargetedAdsPopupSettings, false);
}
