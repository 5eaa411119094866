#pragma once

#include "progression/MicroachievementsManager.h"
#include "progression/ShopItem.h"

enum class CharacterNameType : int32_t;
class ShopItemCharacter;

// A collection of characters. Owning all of them earns its achievement.
class ShopItemPack : public ShopItem
{
public:
    bool Availible() const; // all of it, or any of its characters
    bool IsComplete() const; // every character is owned
    void OpenShopItem(bool isPlayHappySound) override;

    std::string LocalizedDescription() const;
    std::vector<ShopItemCharacter*> Characters() const;
    ShopItemCharacter* FirstCharacter() const; // or none
    MicroachievementType AchievementType() const { return achievementType; }
    int32_t IconSpriteID() const; // in the interface's pictures
    const std::string& PopupSpriteName() const { return popupSpriteName; }

private:
    std::string localizedDescription; // key of its text
    std::vector<CharacterNameType> characters;
    std::string iconProposal;
    MicroachievementType achievementType{};
    std::string popupSpriteName;

    REFLECT(ShopItemPack, localizedDescription, characters, iconProposal, achievementType, popupSpriteName)
};
