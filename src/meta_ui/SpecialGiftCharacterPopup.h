#pragma once

#include "meta_ui/GiftPopup.h"

// Shows a fighter that the player has earned, and how, such as by watching videos or inviting friends.
class SpecialGiftCharacterPopup : public GiftPopup
{
public:
    static SceneObject* MakeTemplate();

protected:
    void ShowGift() override;

private:
    struct Reason
    {
        std::string header; // a text key; in the text, % stands for the count
        int32_t count = 0;
        std::string description = "ui.popup.menu.character.from.video.description.label";
    };
    static Reason ReasonFor(const ShopItemCharacter& character);

    REFLECT(SpecialGiftCharacterPopup)
};
