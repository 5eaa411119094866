#pragma once

#include "core/SystemLanguage.h"
#include "ui/GUIPopup.h"

class GUIButton;

// Offers all languages of the game, each named in that language.
class ChangeLanguagePopup : public GUIPopup
{
public:
    static inline Event<> OnLanguageChanged;

    static SceneObject* MakeTemplate();

    void OnEnable() override;

private:
    struct Choice
    {
        SystemLanguage language{};
        Ref<GUIButton> button;
        Ref<SceneObject> mark; // shown on the current language

        REFLECT(Choice, language, button, mark)
    };
    void Button_OnClick(FlatUIItem* sender);
    void ShowCurrent();

    std::vector<Choice> choices;

    REFLECT(ChangeLanguagePopup, choices)
};
