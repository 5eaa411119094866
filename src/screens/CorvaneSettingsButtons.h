#pragma once

#include "engine/Component.h"

class FlatSprite;
class FlatTextMesh;
class GUIButton;
class InterfaceParts;

// The rows on the settings screen: the language, the consent to targeted advertising, news (buttonCustomerSupport),
// more games, and the terms. The consent is left out if it doesn't concern the player, and the last two if they have no
// web address.
class CorvaneSettingsButtons : public Component
{
public:
    static CorvaneSettingsButtons* AddTo(InterfaceParts& panel);

    void OnCreate() override;
    void setupButtons(); // distributes the rows evenly

    // Called by the settings screen when it is enabled and disabled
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
