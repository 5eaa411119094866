/*
 * Resolves a pack's character names into shop items through ShopManager at each call, so its
 * answers about ownership follow the current state of those characters.
 */
#include "progression/ShopItemPack.h"

#include "core/ArrayExtention.h"
#include "core/LocalisationManager.h"
#include "online/ICloudManager.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "render/FlatSpriteCollectionData.h"

std::vector<ShopItemCharacter*> ShopItemPack::Characters() const
{
    return ShopManager::Instance()->CharactersOf(characters);
}

ShopItemCharacter* ShopItemPack::FirstCharacter() const { return ArrayExtention::FirstObject(Characters()); }

bool ShopItemPack::Availible() const
{
    const auto items = Characters();
    return Bought() || std::any_of(items.begin(), items.end(), [](const auto* item) { return item->Availible(); });
}

bool ShopItemPack::IsComplete() const
{
    // CharactersOf has already left out names without a shop item, so they can't keep a pack
    // incomplete. With no characters at all, all_of gives true.
    const auto items = Characters();
    return std::all_of(items.begin(), items.end(), [](const auto* item) { return item->Bought(); });
}

void ShopItemPack::OpenShopItem(bool)
{
    // Characters that are already owned go through OpenCharacter as well, unlike in
    // ShopItemUpgrade. A single save after the loop covers the whole pack.
    for (ShopItemCharacter* character : Characters())
        character->OpenCharacter(true, false, true);
    ICloudManager::Instance()->SaveProgressToICloud();
    ShopItem::OpenShopItem(true);
}

std::string ShopItemPack::LocalizedDescription() const
{
    return LocalisationManager::GetTextByKey(localizedDescription);
}

int32_t ShopItemPack::IconSpriteID() const
{
    return FlatSpriteCollectionData::Get("interface").GetSpriteIdByName(iconProposal);
}
