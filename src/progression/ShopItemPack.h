#pragma once

#include "progression/MicroachievementsManager.h"
#include "progression/ShopItem.h"

enum class CharacterNameType : int32_t;
class ShopItemCharacter;

// A collection of characters. Owning all of them earns its achievement.
class ShopItemPack : public ShopItem
{
public:
    bool Availible() const; // the pack is owned, or any of its characters can be used
    bool IsComplete() const; // every character is owned
    void OpenShopItem(bool isPlayHappySound) override;

    std::string LocalizedDescription() const;
    std::vector<ShopItemCharacter*> Characters() const;
    ShopItemCharacter* FirstCharacter() const; // null if the pack is empty
    MicroachievementType AchievementType() const { return achievementType; }
    int32_t IconSpriteID() const; // in the sprite collection "interface"
    const std::string& PopupSpriteName() const { return popupSpriteName; }

private:
    std::string localizedDescription; // text key
    std::vector<CharacterNameType> characters;
    std::string iconProposal;
    MicroachievementType achievementType{};
    std::string popupSpriteName;

    REFLECT(ShopItemPack, localizedDescription, characters, iconProposal, achievementType, popupSpriteName)
};
