#include "progression/ShopItemCharacter.h"

#include "core/CustomPlayerPrefs.h"
#include "engine/Scene.h"

#include <algorithm>
#include <cctype>

ShopItemCharacter* ShopItemCharacter::Make(CharacterNameType type, Transform* parent)
{
    const std::string name(EnumName(type));
    auto* item = SceneObject::Create(name, parent)->Add<ShopItemCharacter>();
    item->shopItemID = name;
    std::transform(name.begin(), name.end(), item->shopItemID.begin(), [](unsigned char c) { return std::tolower(c); });
    const std::string texts = "fighter." + item->shopItemID + ".";
    item->infos = {{.characterNameType = type,
                    .localizedName = texts + "name",
                    .localizedDescription = texts + "description",
                    .localizedWeaponDescription = texts + "weapon"}};
    return item;
}

int32_t ShopItemCharacter::UpgradeLevel() const
{
    return CustomPlayerPrefs::GetInt("character_upgrade_level" + shopItemID);
}
