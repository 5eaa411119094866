#pragma once

#include "core/SingletonComponent.h"

enum class CharacterNameType : int32_t;
enum class WeaponType : int32_t;
class ShopItem;
class ShopItemCharacter;
class ShopItemGems;
class ShopItemPack;

// The catalogue of all that can be owned, made from the shop's tables, in their order.
class ShopManager : public SingletonComponent<ShopManager>
{
public:
    void OnCreate() override;

    const std::vector<Ref<ShopItem>>& AvailableInApps() const { return availibleInApps; } // everything
    const std::vector<Ref<ShopItemCharacter>>& AvailableCharacters();
    std::vector<ShopItemCharacter*> BoughtCharacters();
    std::vector<ShopItemCharacter*> UnlockedCharacters(); // usable now
    std::vector<ShopItemCharacter*> DefaultCharacters();
    std::vector<ShopItemCharacter*> EasyCharacters() { return CharactersOf(easyCharacters); } // first opponents
    std::string DefaultCharacterProductID(); // of one of them, by chance
    ShopItemCharacter* GetShopItemCharacter(std::string_view shopItemID);
    std::vector<ShopItemCharacter*> CharactersOf(const std::vector<CharacterNameType>& names); // that are for players
    const std::vector<Ref<ShopItemPack>>& AvailablePacks();
    const std::vector<Ref<ShopItemGems>>& BankItems();
    std::vector<WeaponType> AvailableWeapons(); // of all usable characters, each once

    bool IsCoinsEnoughForPurchase(int32_t additionalCoins); // for any character that is for sale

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
