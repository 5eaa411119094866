#include "meta_ui/ChangeLanguagePopup.h"

#include "core/LocalisationManager.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

static const PopupTemplate ADDED(PopupType::ChangeLanguage, &ChangeLanguagePopup::MakeTemplate);

// Two buttons per row; an odd last one is centred.
SceneObject* ChangeLanguagePopup::MakeTemplate()
{
    constexpr float left = 346, width = 215, height = 69, columnGap = 14, top = 327, rowHeight = 84;
    InterfaceParts ui("ChangeLanguagePopup");
    auto* popup = ui.Add<ChangeLanguagePopup>();
    InterfaceParts panel = ui.Notice("ui.popup.language.header", "popup/world", "");
    const auto& languages = LocalisationManager::Instance()->Languages();
    for (size_t i = 0; i < languages.size(); i++)
    {
        const bool isAlone = i % 2 == 0 && i + 1 == languages.size();
        const float column = isAlone ? 0.5f : static_cast<float>(i % 2), row = static_cast<float>(i / 2);
        const ScreenPlace place(left + column * (width + columnGap), top + row * rowHeight, width, height);
        Choice choice{.language = languages[i].languages.front()};
        choice.button = panel.NoticeButton(place, languages[i].languageName);
        choice.mark = panel.Picture({place.wide.MaxX() - 9, place.wide.y + 6}, "ui/done")->Owner();
        popup->choices.push_back(choice);
    }
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void ChangeLanguagePopup::OnEnable()
{
    GUIPopup::OnEnable();
    for (const Choice& choice : choices)
        ListenWhileEnabled(choice.button->OnClickUIItem, &ChangeLanguagePopup::Button_OnClick);
    ShowCurrent();
}

static bool IsCurrent(SystemLanguage language)
{
    const auto& current = LocalisationManager::Instance()->CurrentLanguageAssetLanguages();
    return std::find(current.begin(), current.end(), language) != current.end();
}

void ChangeLanguagePopup::ShowCurrent()
{
    for (const Choice& choice : choices)
    {
        choice.mark->SetActive(IsCurrent(choice.language));
        choice.button->SetColour(IsCurrent(choice.language) ? PartColour::Green : PartColour::Blue);
    }
}

void ChangeLanguagePopup::Button_OnClick(FlatUIItem* sender)
{
    const auto chosen = std::find_if(choices.begin(), choices.end(),
                                     [sender](const Choice& choice) { return choice.button == sender; });
    if (IsCurrent(chosen->language))
        return;
    StatisticsManager::Instance()->SetCurrentLanguage(chosen->language);
    LocalisationManager::Instance()->ChangeLanguage(chosen->language);
    ShowCurrent();
    OnLanguageChanged();
}
