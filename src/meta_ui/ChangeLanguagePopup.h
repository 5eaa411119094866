#pragma once

#include "core/SystemLanguage.h"
#include "ui/GUIPopup.h"

class GUIButton;

// Every language that the game has texts in, each written in its own.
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
        Ref<SceneObject> mark; // of the current one

        REFLECT(Choice, language, button, mark)
    };
    void Button_OnClick(FlatUIItem* sender);
    void ShowCurrent();

    std::vector<Choice> choices;

    REFLECT(ChangeLanguagePopup, choices)
};
