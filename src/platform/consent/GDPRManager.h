#pragma once

#include "core/SingletonComponent.h"
#include "platform/consent/GDPR.h"
#include "platform/consent/GDPRPopup.h"

// What the player has agreed to. Without an answer, he counts as not having agreed.
class GDPRManager : public SingletonComponent<GDPRManager>
{
public:
    Event<> OnDataReceived; // after each fetch, even a failed one

    void Initialize() {}
    void OnEnable() override;
    void OnFirstFrame() override { FetchDataFromVantle(false); }
    void OnFrame() override;

    void FetchDataFromVantle(bool forceImmediateResponse);
    void ConsentResponse(GDPR::FetchConsentResult result, const std::vector<GDPR::ConsentData>& data);

    bool IsRelevant() const { return isRelevant; } // targeted ads need this player's consent
    void SetIsRelevant(bool value) { isRelevant = value; }
    // Stored in the preferences
    bool TargetedAdsConsent() const;
    void SetTargetedAdsConsent(bool value);
    void ForgetUser();

    bool ShouldAskConsentForPrivacyPolicy() const { return DataFetched && lastPrivacyConsentData.shouldAskConsent; }
    bool ShouldAskConsentForAds() const { return DataFetched && lastTargetedAdsConsentData.shouldAskConsent; }
    void ShowPopupIfRequired();
    // These return the popup, whose events report the player's answer.
    GDPRPopup* ShowPrivacyPolicyPopup();
    GDPRPopup* ShowIntroTargetedAdsPopup();
    GDPRPopup* ShowSettingsTargetedAdsPopup();
    void ShowRandomPopup(); // the gift popup
    void ShowDebugButtons(); // they open the three consent popups

    bool PrivacyPolicyAccepted = false;

private:
    void SaveConsentData(const std::vector<GDPR::ConsentData>& data);
    void CVMoPubManager_onSdkInitalizedEvent();
    void Forward(bool consent) const; // to the services that choose the ads
    GDPRPopup* Ask(PopupType type, bool isOnTop);

    GDPR::ConsentData lastPrivacyConsentData, lastTargetedAdsConsentData{.state = GDPR::ConsentState::NotRelevant};
    bool IsFetching = false, DataFetched = false;
    bool isAnswerNew = false; // a fetch has ended, but its questions haven't been shown yet
    bool isRelevant = false;
    bool targetedAdsConsent = false; // unlike the stored consent, false at each start of the game
    Ref<GDPRPopup> shownPopup;

    REFLECT_IN_SOURCE(GDPRManager)
};
