#pragma once

#include "platform/native_ads/NativeADSet.h"

class FlatSpriteFromTexture;
class FlatTextMesh;

// A panel that shows one of the store's ads, while there is one: a billboard in the scenery. Tapped or closed it goes
// as a whole.
class NativeADUGUI : public Component, public INativeADLoadedListener
{
public:
    static SceneObject* MakeTemplate(); // "CanvasAdsBanner"; stands on its origin

    void OnEnable() override;
    void OnDisable() override; // the next panel gets other ads

    void OnNativeADLoaded(const std::string& inGameId) override;
    void ShowNativeAD();
    void OnClickGoto();
    void OnClickClose();

    // Template values
    std::string InGameID = "native";
    float SecondsShowAfterHide = 30; // of game time, after a close; 0: never again

private:
    void ShowTexts();
    void ShowPictures();

    // Template values
    float pictureWidth = 0, iconWidth = 0, textWidth = 0; // units
    Ref<SceneObject> mADContent, mGotoButton, mCloseButton;
    Ref<FlatSpriteFromTexture> mADImage, mLogoImage, mIconImage;
    Ref<FlatTextMesh> mTitleText, mDescText, mGotoText;

    Ref<NativeAD> mBindedNativeAD; // on the panel

    REFLECT(NativeADUGUI, InGameID, SecondsShowAfterHide, pictureWidth, iconWidth, textWidth, mADContent, mGotoButton,
            mCloseButton, mADImage, mLogoImage, mIconImage, mTitleText, mDescText, mGotoText)
    REFLECT_METHODS(NativeADUGUI, OnClickGoto, OnClickClose)
};
