#include "platform/native_ads/NativeADUGUI.h"

#include "core/Scheduler.h"
#include "engine/Random.h"
#include "platform/JSWrapper.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/FlatTextMesh.h"

void NativeADUGUI::OnEnable()
{
    JSWrapper::inst()->AddNativeADListener(this);
    ShowNativeAD();
}

void NativeADUGUI::OnDisable()
{
    JSWrapper* store = JSWrapper::InstanceIfExist();
    if (!store)
        return;
    store->RemoveNativeADSetByInGameID(InGameID);
    store->RemoveNativeADListener(this);
}

void NativeADUGUI::OnNativeADLoaded(const std::string& inGameId)
{
    if (inGameId == InGameID)
        ShowNativeAD();
}

void NativeADUGUI::ShowNativeAD()
{
    mADContent->SetActive(false);
    CustomDebug::Log("Want to show NativeAD");
    const NativeADSet* set = JSWrapper::inst()->NativeADSetFromInGameID(InGameID);
    if (!set)
        return JSWrapper::inst()->AskForNativeAD(InGameID);
    if (set->NativeADs().empty())
        return CustomDebug::Log("NativeAD is empty");
    NativeAD* ad = Random::Looks.Pick(set->NativeADs());
    if (!ad->IsFinished)
        return CustomDebug::Log("NativeAD is not finished");

    mBindedNativeAD = ad;
    mADContent->SetActive(true);
    ShowTexts();
    ShowPictures();
    ad->ReportShow();
}

void NativeADUGUI::ShowTexts()
{
    constexpr float widthBesideButton = 190;
    const NativeADData& ad = mBindedNativeAD->Data;
    const bool hasButton = ad.interactionType != 0;
    mTitleText->SetPlainText(ad.title);
    mDescText->SetPlainText(ad.desc);
    mDescText->SetMaxTextLength(hasButton ? widthBesideButton : textWidth);
    mGotoButton->SetActive(hasButton);
    mGotoText->SetPlainText(ad.clickBtnTxt);
}

// Shows the picture, `width` units wide. If `width` is 0, the template's pixelsPerMeter is used.
static void Show(FlatSpriteFromTexture* place, const std::shared_ptr<Texture>& picture, float width = 0)
{
    place->Owner()->SetActive(picture != nullptr);
    place->texture = picture;
    if (picture && width > 0)
        place->pixelsPerMeter = static_cast<float>(picture->Width()) / width;
    place->ForceBuild();
}

void NativeADUGUI::ShowPictures()
{
    const auto& pictures = mBindedNativeAD->ImageTextures;
    Show(mADImage, pictures.empty() ? nullptr : Random::Looks.Pick(pictures), pictureWidth);
    Show(mLogoImage, mBindedNativeAD->LogoTexture);
    Show(mIconImage, mBindedNativeAD->IconTexture, iconWidth);
}

void NativeADUGUI::OnClickGoto()
{
    CustomDebug::Log("OnClickGoto");
    if (mBindedNativeAD)
        mBindedNativeAD->ReportClick();
    mADContent->SetActive(false);
}

void NativeADUGUI::OnClickClose()
{
    mADContent->SetActive(false);
    if (SecondsShowAfterHide > 0)
        Scheduler::Instance()->CallMethodWithDelay(this, {{this, &NativeADUGUI::ShowNativeAD}}, SecondsShowAfterHide);
}
