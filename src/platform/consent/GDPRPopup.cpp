#include "platform/consent/GDPRPopup.h"

#include "platform/consent/GDPRManager.h"
#include "platform/publisher/CVServices.h"
#include "platform/telemetry/GameKestrom.h"
#include "render/ColorQuad.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIManager.h"
#include "ui/InterfaceParts.h"

using KestromIds::GDPRClickResult, KestromIds::GDPRContext, KestromIds::GDPRStep;

static const PopupTemplate privacy(PopupType::PrivacyPolicyPopup, &PrivacyPolicyPopup::MakeTemplate);
static const PopupTemplate intro(PopupType::TargetedAdsPopupIntro, &TargetedAdsIntroPopup::MakeTemplate);
static const PopupTemplate settings(PopupType::TargetedAdsPopupSettings, &TargetedAdsSettingsPopup::MakeTemplate);

// ---- All consent popups ----

void GDPRPopup::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    FlatUIManager::Instance()->SetInputEnabled(true);
    GUIPopup::Show(std::move(onFinished), immediately, delay, callInvokes);
}

void GDPRPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(AgreeButton->OnClick, &GDPRPopup::OnButtonAgreedClicked);
    if (NoThanksButton)
        ListenWhileEnabled(NoThanksButton->OnClick, &GDPRPopup::OnButtonRefusedClicked);
    if (PrivacyPolicyButton)
        ListenWhileEnabled(PrivacyPolicyButton->OnClick, &GDPRPopup::OnButtonCheckPrivacyClicked);
}

void GDPRPopup::SetOrderInLayer(int32_t)
{
    constexpr int32_t orderOfAll = 100;
    GUIPopup::SetOrderInLayer(orderOfAll);
}

void GDPRPopup::OnButtonAgreedClicked()
{
    OnAgreedClicked();
    Hide();
}

void GDPRPopup::OnButtonRefusedClicked()
{
    OnRefusedClicked();
    Hide();
}

void GDPRPopup::OnButtonCheckPrivacyClicked()
{
    CVServices::ShowTermsPopupWebView();
    OnCheckPrivacyClicked();
    Hide();
}

// ---- The privacy policy ----

SceneObject* PrivacyPolicyPopup::MakeTemplate()
{
    InterfaceParts ui("PrivacyPolicyPopup");
    auto* popup = ui.Add<PrivacyPolicyPopup>();
    InterfaceParts panel =
        ui.Notice("ui.popup.privacy.header", "popup/data", "ui.popup.privacy.text", PartColour::Blue);
    popup->PrivacyPolicyButton =
        panel.NoticeButton(InterfaceParts::noticeLeft, "ui.popup.privacy.read", PartColour::Blue);
    popup->AgreeButton = panel.NoticeButton(InterfaceParts::noticeRight, "ui.popup.privacy.agree");
    return ui.Object();
}

void PrivacyPolicyPopup::OnButtonAgreedClicked()
{
    GDPR::SetUserAnswer(GDPR::ConsentType::PrivacyPolicy, true);
    GDPRManager::Instance()->PrivacyPolicyAccepted = true;
    GDPRPopup::OnButtonAgreedClicked();
}

// ---- Targeted advertising: the buttons for yes and no look alike ----

void TargetedAdsPopup::Answer(bool isGiven)
{
    GameKestrom::Instance()->TrackPrivacyPolicyConsent(GDPRStep::CLICK, AskedIn(),
                                                       isGiven ? &GDPRClickResult::GAVE_AD_PERMISSION
                                                               : &GDPRClickResult::DENIED_AD_PERMISSION);
    GDPR::SetUserAnswer(GDPR::ConsentType::TargetedAds, isGiven);
    GDPRManager::Instance()->SetTargetedAdsConsent(isGiven);
}

void TargetedAdsPopup::OnButtonAgreedClicked()
{
    Answer(true);
    GDPRPopup::OnButtonAgreedClicked();
}

void TargetedAdsPopup::OnButtonRefusedClicked()
{
    Answer(false);
    GDPRPopup::OnButtonRefusedClicked();
}

void TargetedAdsPopup::OnButtonCheckPrivacyClicked()
{
    GameKestrom::Instance()->TrackPrivacyPolicyConsent(GDPRStep::CLICK, AskedIn(), &GDPRClickResult::PRIVACY_POLICY);
    GDPRPopup::OnButtonCheckPrivacyClicked();
}

const GDPRContext& TargetedAdsIntroPopup::AskedIn() const { return GDPRContext::PRIVACY_POLICY_WITH_AD_CONSENT; }
const GDPRContext& TargetedAdsSettingsPopup::AskedIn() const { return GDPRContext::SETTINGS_POPUP; }

SceneObject* TargetedAdsIntroPopup::MakeTemplate()
{
    constexpr Color linkColour = Color::FromHex(0xc9b4f5);
    InterfaceParts ui("TargetedAdsIntroPopup");
    auto* popup = ui.Add<TargetedAdsIntroPopup>();
    InterfaceParts panel =
        ui.Notice("ui.popup.targetedads.header", "popup/videos", "ui.popup.targetedads.intro.text", PartColour::Blue);
    popup->NoThanksButton = panel.NoticeButton({346, 397, 215, 66}, "ui.button.no", PartColour::Blue);
    popup->AgreeButton = panel.NoticeButton({575, 397, 215, 66}, "ui.button.yes", PartColour::Blue);
    GUIButton* button = nullptr;
    InterfaceParts row = panel.Cell({418, 466, 300, 40}, &button);
    popup->link = row.Text({568, 487}, 17, "ui.popup.targetedads.intro.privacy",
                           {.width = 290, .color = linkColour, .isPlain = true});
    popup->underline = row.Plain({458, 492, 220, 1.5f}, linkColour);
    popup->PrivacyPolicyButton = button;
    return ui.Object();
}

void TargetedAdsIntroPopup::OnFirstFrame()
{
    underline->SetSize({link->CurrentMeshBounds().Size().x, underline->Size().y});
}

void TargetedAdsSettingsPopup::ChangePopupText()
{
    AgreeButton->SetText("Keep this permission");
    NoThanksButton->SetText("Revoke");
}

SceneObject* TargetedAdsSettingsPopup::MakeTemplate()
{
    const std::string texts = "ui.popup.targetedads.";
    InterfaceParts ui("TargetedAdsSettingsPopup");
    auto* popup = ui.Add<TargetedAdsSettingsPopup>();
    InterfaceParts panel = ui.Notice(texts + "header", "popup/videos", texts + "settings.text", PartColour::Blue);
    popup->NoThanksButton = panel.NoticeButton(InterfaceParts::noticeLeft, texts + "settings.refuse", PartColour::Blue);
    popup->AgreeButton = panel.NoticeButton(InterfaceParts::noticeRight, texts + "settings.agree", PartColour::Blue);
    return ui.Object();
}
