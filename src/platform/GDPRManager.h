#pragma once

#include "core/SingletonComponent.h"
#include "engine/Event.h"
#include "ui/GUIPopup.h"

// Asks for an answer about targeted advertising.
class GDPRPopup : public GUIPopup
{
public:
    Event<> OnAgreedClicked, OnRefusedClicked, OnCheckPrivacyClicked;

private:
    REFLECT(GDPRPopup)
};

// Consent to targeted advertising. This edition shows none, so nobody is asked, and whoever doesn't say so hasn't given
// it.
class GDPRManager : public SingletonComponent<GDPRManager>
{
public:
    Event<> OnDataReceived;

    bool IsRelevant() const { return isRelevant; }
    void SetIsRelevant(bool value) { isRelevant = value; }
    bool TargetedAdsConsent() const { return targetedAdsConsent; }
    void SetTargetedAdsConsent(bool value) { targetedAdsConsent = value; }
    void ForgetUser() { targetedAdsConsent = false; }

    void ShowPopupIfRequired() {}
    GDPRPopup* ShowPrivacyPolicyPopup() { return nullptr; }
    GDPRPopup* ShowIntroTargetedAdsPopup() { return nullptr; }
    GDPRPopup* ShowSettingsTargetedAdsPopup() { return nullptr; }

private:
    bool isRelevant = false;
    bool targetedAdsConsent = false;

    REFLECT(GDPRManager)
};
