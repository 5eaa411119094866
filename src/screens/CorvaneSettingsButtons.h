#pragma once

#include "engine/Component.h"

class FlatSprite;
class FlatTextMesh;
class GUIButton;
class InterfaceParts;

// The rows on the settings screen: the language, and the publisher's: consent to targeted advertising, which is left
// out where nobody has to be asked, support, and more games and the terms as far as they have an address.
class CorvaneSettingsButtons : public Component
{
public:
    static CorvaneSettingsButtons* AddTo(InterfaceParts& panel);

    void OnCreate() override;
    void setupButtons(); // spreads the rows over their room

    // By the screen, with itself
    void onEnable();
    void onDisable();

    void UpdateLabelTargetedAds(bool isEnable);
    GUIButton* ButtonLanguage() const { return buttonLanguage; }
    GUIButton* ButtonCustomerSupport() const { return buttonCustomerSupport; }
    GUIButton* ButtonMoreGames() const { return buttonMoreGames; }
    GUIButton* ButtonTermsConditions() const { return buttonTermsConditions; }

private:
    void TargetedAds_OnClick();
    void TargetedAds_OnRefused() { UpdateLabelTargetedAds(false); }
    void Support_OnClick();
    void MoreGames_OnClick();
    void Terms_OnClick();
    void ShowConsent();
    void ShowLanguage();

    // Template values
    Ref<GUIButton> buttonLanguage, buttonTargetedAds, buttonCustomerSupport, buttonMoreGames, buttonTermsConditions;
    Ref<FlatTextMesh> labelLanguage, labelTargetedAds;
    Ref<FlatSprite> toggle;
    std::vector<Ref<SceneObject>> lines; // between the rows

    std::vector<Ref<GUIButton>> buttons; // those in use, from the top

    REFLECT(CorvaneSettingsButtons, buttonLanguage, buttonTargetedAds, buttonCustomerSupport, buttonMoreGames,
            buttonTermsConditions, labelLanguage, labelTargetedAds, toggle, lines)
};
