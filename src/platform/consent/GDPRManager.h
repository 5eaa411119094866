#pragma once

#include "core/SingletonComponent.h"
#include "platform/consent/GDPR.h"
#include "platform/consent/GDPRPopup.h"

// What the player has agreed to. Nobody is asked unless the consent service says so; whoever wasn't asked hasn't
// agreed.
class GDPRManager : public SingletonComponent<GDPRManager>
{
public:
    Event<> OnDataReceived; // with whatever result

    void Initialize() {}
    void OnEnable() override;
    void OnFirstFrame() override { FetchDataFromVantle(false); }
    void OnFrame() override;

    void FetchDataFromVantle(bool forceImmediateResponse);
    void ConsentResponse(GDPR::FetchConsentResult result, const std::vector<GDPR::ConsentData>& data);

    bool IsRelevant() const { return isRelevant; } // targeted advertising concerns this player
    void SetIsRelevant(bool value) { isRelevant = value; }
    // Stays as it was answered when the game is started again.
    bool TargetedAdsConsent() const;
    void SetTargetedAdsConsent(bool value);
    void ForgetUser();

    bool ShouldAskConsentForPrivacyPolicy() const { return DataFetched && lastPrivacyConsentData.shouldAskConsent; }
    bool ShouldAskConsentForAds() const { return DataFetched && lastTargetedAdsConsentData.shouldAskConsent; }
    void ShowPopupIfRequired();
    // Give the question, to be told how it is answered.
    GDPRPopup* ShowPrivacyPolicyPopup();
    GDPRPopup* ShowIntroTargetedAdsPopup();
    GDPRPopup* ShowSettingsTargetedAdsPopup();
    void ShowRandomPopup(); // the gift popup
    void ShowDebugButtons(); // for the three questions

    bool PrivacyPolicyAccepted = false;

private:
    void SaveConsentData(const std::vector<GDPR::ConsentData>& data);
    void CVMoPubManager_onSdkInitalizedEvent();
    void Forward(bool consent) const; // to those who choose the advertisements
    GDPRPopup* Ask(PopupType type, bool isOnTop);

    GDPR::ConsentData lastPrivacyConsentData, lastTargetedAdsConsentData{.state = GDPR::ConsentState::NotRelevant};
    bool IsFetching = false, DataFetched = false;
    bool isAnswerNew = false; // the menu hasn't been free since it came
    bool isRelevant = false;
    bool targetedAdsConsent = false; // as the service or the player has said since the start
    Ref<GDPRPopup> shownPopup;

    REFLECT_IN_SOURCE(GDPRManager)
};
