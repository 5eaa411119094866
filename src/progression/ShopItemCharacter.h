#pragma once

#include "core/CharacterNameType.h"
#include "progression/ShopItem.h"

struct ShopItemCharacterInfo
{
    CharacterNameType characterNameType{};
    std::string localizedName, localizedDescription, localizedWeaponDescription; // keys of texts

    REFLECT(ShopItemCharacterInfo, characterNameType, localizedName, localizedDescription, localizedWeaponDescription)
};

// A character in its variants: as it is at first, then one for each upgrade.
class ShopItemCharacter : public ShopItem
{
public:
    static ShopItemCharacter* Make(CharacterNameType type, Transform* parent);

    const std::vector<ShopItemCharacterInfo>& Infos() const { return infos; }
    int32_t UpgradeLevel() const;

private:
    std::vector<ShopItemCharacterInfo> infos;

    REFLECT(ShopItemCharacter, infos)
};
