#pragma once

#include "meta_ui/GiftPopup.h"

// A fighter who was earned, and by what: videos, victories, a tournament, friends.
class SpecialGiftCharacterPopup : public GiftPopup
{
public:
    static SceneObject* MakeTemplate();

protected:
    void ShowGift() override;

private:
    struct Reason
    {
        std::string header; // a key, in whose text % stands for the count
        int32_t count = 0;
        std::string description = "ui.popup.menu.character.from.video.description.label";
    };
    static Reason ReasonFor(const ShopItemCharacter& character);

    REFLECT(SpecialGiftCharacterPopup)
};
