/*
 * Builds the shop's catalogue from data tables and answers questions about it. OnCreate turns each
 * table row into a component, drops characters that have no fighter behind them and sets the
 * special prices. The typed lists for characters, packs and bank items are picked out of that one
 * catalogue at first use and then kept. Questions about ownership are filtered afresh from the
 * character list at each call, so they reflect purchases made since. The lists are therefore of
 * use once OnCreate has run.
 */
#include "progression/ShopManager.h"

#include "core/ArrayExtention.h"
#include "core/CharacterNameType.h"
#include "engine/SceneObject.h"
#include "engine/Table.h"
#include "fighters/Character.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopItemGems.h"
#include "progression/ShopItemPack.h"
#include "progression/ShopItemUpgrade.h"
#include "progression/StatisticsManager.h"
#include "session/ObjectsSpawner.h"

#include <algorithm>
#include <array>

REFLECT_FIELDS(ShopManager, easyCharacters)

// ---- The catalogue ----

void ShopManager::OnCreate()
{
    SingletonComponent::OnCreate();
    AddItems<ShopItemCharacter>("shop_characters.json");
    AddItems<ShopItemPack>("shop_packs.json");
    AddItems<ShopItemUpgradeNew>("shop_upgrades.json");
    AddItems<ShopItemGemForAds>("bank_gems.json");
    AddItems<ShopItemCoins>("bank_coins.json");

    // Characters without any Infos go before anything else uses the catalogue, because other code
    // takes Infos().front() without checking. Packs, upgrades and bank items fail the cast and
    // stay.
    std::erase_if(availibleInApps, [](ShopItem* item) {
        const auto* character = item->As<ShopItemCharacter>();
        if (!character || !character->Infos().empty())
            return false;
        CustomDebug::LogError("Nobody stands for the shop item " + item->ShopItemID());
        return true;
    });
    for (ShopItem* item : availibleInApps)
        if (auto* character = item->As<ShopItemCharacter>())
        {
            character->Owner()->SetName(EnumName(character->BaseNameType()));
            character->NameTexts();
            // Has to come after AddItems has filled the fields from the table, or the table's
            // price would replace this one.
            SetBoastfulPrice(*character);
        }
}

template <class Item>
void ShopManager::AddItems(const std::string& table)
{
    for (const TableRow& row : Table<TableRow>::Get(table))
    {
        // The item is created with its default values first; a field without a column in the table
        // can then keep its default.
        auto* item = SceneObject::Create("ShopItem", GetTransform())->Add<Item>();
        availibleInApps.push_back(item);
        row.SetFields(Reflected(*item));
    }
}

// Prestige characters are sold for a fixed price, whatever the table says.
void ShopManager::SetBoastfulPrice(ShopItemCharacter& character)
{
    constexpr int32_t boastfulPrice = 80000; // coins
    constexpr std::array boastful{CharacterNameType::Archi, CharacterNameType::Homeless,
                                  CharacterNameType::BusinessMan};
    if (std::find(boastful.begin(), boastful.end(), character.BaseNameType()) != boastful.end())
        character.AsCoins(boastfulPrice);
}

template <class Item>
static void CollectOnce(std::vector<Ref<Item>>& found, const std::vector<Ref<ShopItem>>& items)
{
    // An empty result isn't remembered: the catalogue is searched again at the next call, so a
    // call made before OnCreate does no lasting harm.
    if (!found.empty())
        return;
    for (ShopItem* item : items)
        if (Item* wanted = item->As<Item>())
            found.push_back(wanted);
}

// ---- Characters ----

const std::vector<Ref<ShopItemCharacter>>& ShopManager::AvailableCharacters()
{
    // The outer check limits the removal of Rocker to the time the list is built. The order stays
    // that of the table, which StatisticsManager relies on to read old saves.
    if (availableCharacters.empty())
    {
        CollectOnce(availableCharacters, availibleInApps);
        std::erase_if(availableCharacters, [](const ShopItemCharacter* item) {
            return item->BaseNameType() == CharacterNameType::Rocker; // only exists as another character's upgrade
        });
    }
    return availableCharacters;
}

template <class Condition>
static std::vector<ShopItemCharacter*> Those(const std::vector<Ref<ShopItemCharacter>>& items, Condition isWanted)
{
    std::vector<ShopItemCharacter*> wanted;
    std::copy_if(items.begin(), items.end(), std::back_inserter(wanted), isWanted);
    return wanted;
}

std::vector<ShopItemCharacter*> ShopManager::BoughtCharacters()
{
    return Those(AvailableCharacters(), [](const ShopItemCharacter* item) { return item->Bought(); });
}

std::vector<ShopItemCharacter*> ShopManager::UnlockedCharacters()
{
    return Those(AvailableCharacters(), [](const ShopItemCharacter* item) { return item->Availible(); });
}

std::vector<ShopItemCharacter*> ShopManager::DefaultCharacters()
{
    return Those(AvailableCharacters(), [](const ShopItemCharacter* item) { return item->DefaultCharacter(); });
}

std::string ShopManager::DefaultCharacterProductID()
{
    // The choice is random at each call, so two calls can give different IDs. Without default
    // characters the result is an empty string.
    const ShopItemCharacter* item = ArrayExtention::RandomObject(DefaultCharacters());
    return item ? item->ProductID() : "";
}

ShopItemCharacter* ShopManager::GetShopItemCharacter(std::string_view shopItemID)
{
    return ArrayExtention::FirstObject(Those(AvailableCharacters(), [shopItemID](const ShopItemCharacter* item) {
        return item->ShopItemID() == shopItemID;
    }));
}

std::vector<ShopItemCharacter*> ShopManager::CharactersOf(const std::vector<CharacterNameType>& names)
{
    // The result follows the order of the names, and a name given twice appears twice.
    std::vector<ShopItemCharacter*> characters;
    for (const CharacterNameType name : names)
        if (ShopItemCharacter* character = ArrayExtention::FirstObject(Those(
                AvailableCharacters(), [name](const ShopItemCharacter* item) { return item->BaseNameType() == name; })))
            characters.push_back(character);
    return characters;
}

bool ShopManager::IsCoinsEnoughForPurchase(int32_t additionalCoins)
{
    // The sum is made in 64 bits so that a large balance plus additionalCoins can't overflow. With
    // 79000 coins and 1000 additional ones, a character for 80000 counts as affordable.
    const int64_t coins = int64_t{StatisticsManager::Instance()->Coins()} + additionalCoins;
    const auto& items = AvailableCharacters();
    return std::any_of(items.begin(), items.end(), [coins](const ShopItemCharacter* item) {
        const bool isOwned = item->Bought() || item->DefaultCharacter();
        return !isOwned && !item->IsPremium() && item->CanBuyInShop() && item->PriceCoins() <= coins;
    });
}

std::vector<WeaponType> ShopManager::AvailableWeapons()
{
    ObjectsSpawner* spawner = ObjectsSpawner::Instance();
    std::vector<WeaponType> weapons;
    for (const ShopItemCharacter* item : UnlockedCharacters())
        for (const ShopItemCharacterInfo& info : item->Infos())
        {
            const Character* character = spawner->GetCharacter(info.characterNameType);
            if (!character || character->AvailableWeapons().empty())
                continue;
            // Just the first weapon of a fighter counts. The list is searched before adding, so a
            // weapon shared by several fighters appears once, at the place where it was first met.
            const WeaponType weapon = character->AvailableWeapons().front();
            if (std::find(weapons.begin(), weapons.end(), weapon) == weapons.end())
                weapons.push_back(weapon);
        }
    return weapons;
}

// ---- Packs and money ----

const std::vector<Ref<ShopItemPack>>& ShopManager::AvailablePacks()
{
    CollectOnce(availablePacks, availibleInApps);
    return availablePacks;
}

const std::vector<Ref<ShopItemGems>>& ShopManager::BankItems()
{
    // OnCreate makes no plain ShopItemGems, so this list depends on As also matching derived
    // classes. Video items then come before coin items, as in the order of the tables.
    CollectOnce(bankItems, availibleInApps);
    return bankItems;
}
