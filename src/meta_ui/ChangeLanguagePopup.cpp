#include "meta_ui/ChangeLanguagePopup.h"

#include "core/LocalisationManager.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

static const PopupTemplate added(PopupType::ChangeLanguage, &ChangeLanguagePopup::MakeTemplate);

SceneObject* ChangeLanguagePopup::MakeTemplate()
{
    InterfaceParts ui("ChangeLanguagePopup");
    auto* popup = ui.Add<ChangeLanguagePopup>();
    InterfaceParts panel = ui.Notice("ui.popup.language.header", "popup/world", "");
    constexpr float top = 340;
    popup->englishButton = panel.NoticeButton({346, top, 215, 69}, "English");
    popup->chineseButton = panel.NoticeButton({575, top, 215, 69}, "中文");
    popup->englishSprite = panel.Picture({552, top + 6}, "ui/done")->Owner();
    popup->chineseSprite = panel.Picture({781, top + 6}, "ui/done")->Owner();
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void ChangeLanguagePopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(englishButton->OnClick, &ChangeLanguagePopup::EnglishButton_OnClick);
    ListenWhileEnabled(chineseButton->OnClick, &ChangeLanguagePopup::ChineseButton_OnClick);
    ListenWhileEnabled(closeButton->OnClick, &ChangeLanguagePopup::CloseButton_OnClick);
    ShowCurrent();
}

static bool IsCurrent(SystemLanguage language)
{
    const auto& current = LocalisationManager::Instance()->CurrentLanguageAssetLanguages();
    return std::find(current.begin(), current.end(), language) != current.end();
}

void ChangeLanguagePopup::ShowCurrent()
{
    const bool isEnglish = IsCurrent(SystemLanguage::English), isChinese = IsCurrent(SystemLanguage::Chinese);
    englishSprite->SetActive(isEnglish);
    chineseSprite->SetActive(isChinese);
    englishButton->SetColour(isEnglish ? PartColour::Green : PartColour::Blue);
    chineseButton->SetColour(isChinese ? PartColour::Green : PartColour::Blue);
}

void ChangeLanguagePopup::Choose(SystemLanguage language)
{
    if (IsCurrent(language))
        return;
    StatisticsManager::Instance()->SetCurrentLanguage(language);
    LocalisationManager::Instance()->ChangeLanguage(language);
    ShowCurrent();
    OnLanguageChanged();
}
