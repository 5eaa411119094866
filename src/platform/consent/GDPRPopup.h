#pragma once

#include "platform/telemetry/KestromIds.h"
#include "ui/GUIPopup.h"

class ColorQuad;
class FlatTextMesh;
class GUIButton;

// Asks what may be done with the player's data. Its own buttons close it, but the back button doesn't.
class GDPRPopup : public GUIPopup
{
public:
    Event<> OnAgreedClicked, OnRefusedClicked, OnCheckPrivacyClicked;

    using GUIPopup::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void OnEnable() override;
    void BackButtonPressed() override {}
    void SetOrderInLayer(int32_t order) override; // ignores `order`, to lie above other popups

protected:
    virtual void OnButtonAgreedClicked();
    virtual void OnButtonRefusedClicked();
    virtual void OnButtonCheckPrivacyClicked();

    Ref<GUIButton> AgreeButton, NoThanksButton, PrivacyPolicyButton; // the last two may be none

private:
    REFLECT(GDPRPopup, AgreeButton, NoThanksButton, PrivacyPolicyButton)
};

class PrivacyPolicyPopup : public GDPRPopup
{
public:
    static SceneObject* MakeTemplate();
    virtual void ChangePopupText() {}

private:
    void OnButtonAgreedClicked() override;

    REFLECT(PrivacyPolicyPopup)
};

// Asks whether ads may be based on the player's data.
class TargetedAdsPopup : public GDPRPopup
{
protected:
    void OnButtonAgreedClicked() override;
    void OnButtonRefusedClicked() override;
    void OnButtonCheckPrivacyClicked() override;

private:
    virtual const KestromIds::GDPRContext& AskedIn() const = 0;
    void Answer(bool isGiven);

    REFLECT(TargetedAdsPopup)
};

class TargetedAdsIntroPopup : public TargetedAdsPopup
{
public:
    static SceneObject* MakeTemplate();
    void OnFirstFrame() override;

private:
    const KestromIds::GDPRContext& AskedIn() const override;

    // Template values
    Ref<FlatTextMesh> link;
    Ref<ColorQuad> underline;

    REFLECT(TargetedAdsIntroPopup, link, underline)
};

class TargetedAdsSettingsPopup : public TargetedAdsPopup
{
public:
    static SceneObject* MakeTemplate();
    virtual void ChangePopupText(); // in English, whatever the game's language is

private:
    const KestromIds::GDPRContext& AskedIn() const override;

    REFLECT(TargetedAdsSettingsPopup)
};
