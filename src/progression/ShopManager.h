#pragma once

#include "core/SingletonComponent.h"

enum class CharacterNameType : int32_t;
enum class WeaponType : int32_t;
class ShopItem;
class ShopItemCharacter;
class ShopItemGems;
class ShopItemPack;

// All shop items, in the order of their tables.
class ShopManager : public SingletonComponent<ShopManager>
{
public:
    void OnCreate() override;

    const std::vector<Ref<ShopItem>>& AvailableInApps() const { return availibleInApps; } // all shop items
    const std::vector<Ref<ShopItemCharacter>>& AvailableCharacters();
    std::vector<ShopItemCharacter*> BoughtCharacters();
    std::vector<ShopItemCharacter*> UnlockedCharacters(); // usable now
    std::vector<ShopItemCharacter*> DefaultCharacters();
    std::vector<ShopItemCharacter*> EasyCharacters() { return CharactersOf(easyCharacters); } // opponents for beginners
    std::string DefaultCharacterProductID(); // of a random default character
    ShopItemCharacter* GetShopItemCharacter(std::string_view shopItemID);
    // The shop items of these characters. Names that aren't in AvailableCharacters are left out.
    std::vector<ShopItemCharacter*> CharactersOf(const std::vector<CharacterNameType>& names);
    const std::vector<Ref<ShopItemPack>>& AvailablePacks();
    const std::vector<Ref<ShopItemGems>>& BankItems();
    std::vector<WeaponType> AvailableWeapons(); // the first weapon of each usable character and of its upgrades

    bool IsCoinsEnoughForPurchase(int32_t additionalCoins); // for at least one character that is for sale

private:
    template <class Item>
    void AddItems(const std::string& table);
    static void SetBoastfulPrice(ShopItemCharacter& character);

    std::vector<CharacterNameType> easyCharacters;

    std::vector<Ref<ShopItem>> availibleInApps;
    std::vector<Ref<ShopItemCharacter>> availableCharacters;
    std::vector<Ref<ShopItemPack>> availablePacks;
    std::vector<Ref<ShopItemGems>> bankItems;

    REFLECT_IN_SOURCE(ShopManager)
};
