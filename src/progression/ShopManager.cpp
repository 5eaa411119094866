#include "progression/ShopManager.h"

#include "fighters/Character.h"
#include "progression/ShopItemCharacter.h"

const std::vector<Ref<ShopItemCharacter>>& ShopManager::AvailableCharacters()
{
    if (availableCharacters.empty())
        for (const CharacterNameType type : Character::NameTypes())
            availableCharacters.push_back(ShopItemCharacter::Make(type, GetTransform()));
    return availableCharacters;
}

ShopItemCharacter* ShopManager::GetShopItemCharacter(std::string_view shopItemID)
{
    for (ShopItemCharacter* item : AvailableCharacters())
        if (item->ShopItemID() == shopItemID)
            return item;
    return nullptr;
}
