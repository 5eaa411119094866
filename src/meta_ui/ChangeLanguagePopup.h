#pragma once

#include "core/SystemLanguage.h"
#include "ui/GUIPopup.h"

class GUIButton;

// The two languages that can be chosen by hand.
class ChangeLanguagePopup : public GUIPopup
{
public:
    static inline Event<> OnLanguageChanged;

    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    void EnglishButton_OnClick() { Choose(SystemLanguage::English); }
    void ChineseButton_OnClick() { Choose(SystemLanguage::Chinese); }
    void Choose(SystemLanguage language);
    void ShowCurrent();

    Ref<GUIButton> englishButton, chineseButton, closeButton;
    Ref<SceneObject> englishSprite, chineseSprite; // the marks of the current one

    REFLECT(ChangeLanguagePopup, englishButton, chineseButton, closeButton, englishSprite, chineseSprite)
};
