#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "platform/GDPRPopup.h"

// The publisher's service that keeps what players agreed to. There is none yet, so it knows nothing of them.
namespace GDPR
{
enum class ConsentType
{
    PrivacyPolicy,
    TargetedAds
};

inline bool SetUserAnswer(ConsentType, bool /*answer*/) { return false; }
} // namespace GDPR

// What the player has agreed to in this run. This edition has no targeted advertising, so nobody is asked by itself,
// and whoever doesn't say so hasn't given it.
class GDPRManager : public SingletonComponent<GDPRManager>
{
public:
    Event<> OnDataReceived;

    bool IsRelevant() const { return isRelevant; } // targeted advertising concerns this player
    void SetIsRelevant(bool value) { isRelevant = value; }
    bool TargetedAdsConsent() const { return targetedAdsConsent; } // not before the player gave it
    void SetTargetedAdsConsent(bool value);
    void ForgetUser() { targetedAdsConsent = false; }

    void ShowPopupIfRequired() {}
    // Give the question, to be told how it is answered.
    GDPRPopup* ShowPrivacyPolicyPopup();
    GDPRPopup* ShowIntroTargetedAdsPopup();
    GDPRPopup* ShowSettingsTargetedAdsPopup();

    bool PrivacyPolicyAccepted = false;

private:
    bool isRelevant = false;
    bool targetedAdsConsent = false;

    REFLECT(GDPRManager)
};
