#pragma once

#include "platform/native_ads/NativeADSet.h"

class FlatSpriteFromTexture;
class FlatTextMesh;

// A billboard in the scenery that shows one of the store's ads. It is hidden while there is no ad, and after a tap on
// the ad or on the close button.
class NativeADUGUI : public Component, public INativeADLoadedListener
{
public:
    static SceneObject* MakeTemplate(); // its origin is on the ground

    void OnEnable() override;
    void OnDisable() override; // removes the ads; the next match gets new ones

    void OnNativeADLoaded(const std::string& inGameId) override;
    void ShowNativeAD();
    void OnClickGoto();
    void OnClickClose();

    // Template values
    std::string InGameID = "native";
    float SecondsShowAfterHide = 30; // seconds of game time from closing until it is shown again; 0: never

private:
    void ShowTexts();
    void ShowPictures();

    // Template values
    float pictureWidth = 0, iconWidth = 0, textWidth = 0; // units
    Ref<SceneObject> mADContent, mGotoButton, mCloseButton;
    Ref<FlatSpriteFromTexture> mADImage, mLogoImage, mIconImage;
    Ref<FlatTextMesh> mTitleText, mDescText, mGotoText;

    Ref<NativeAD> mBindedNativeAD; // the ad on the billboard

    REFLECT(NativeADUGUI, InGameID, SecondsShowAfterHide, pictureWidth, iconWidth, textWidth, mADContent, mGotoButton,
            mCloseButton, mADImage, mLogoImage, mIconImage, mTitleText, mDescText, mGotoText)
    REFLECT_METHODS(NativeADUGUI, OnClickGoto, OnClickClose)
};
