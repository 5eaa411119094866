#pragma once

#include "core/SingletonComponent.h"

#include <optional>

enum class CharacterNameType : int32_t;
class ShopItemCharacter;

ENUM(RouletteRewardType, Coins1, Coins2, Coins3, Ordinary, Premium, Gems1, Gems2, Gems3) // rows of the weight tables

struct RouletteRewardInfo
{
    int32_t weight = 0; // sum of the weights of this row and all before it
    RouletteRewardType type{};
    Ref<ShopItemCharacter> viveze; // the character won; null for coins and gems

    std::string WinDescription(int32_t counter) const; // such as "3000 coins"
};

// Chooses the rewards in chests, and counts the keys for the epic chest. A reward that is still unpaid when the game is
// closed is paid at the next launch.
class RouletteManager : public SingletonComponent<RouletteManager>
{
public:
    void OnCreate() override;
    void OnFirstFrame() override;

    // AddChest stores a chest that the player has earned, GenerateReward picks its reward, and ClaimReward pays the
    // reward `counter` times.
    void AddChest();
    RouletteRewardInfo GenerateReward();
    RouletteRewardInfo RewardToShow(); // the unpaid reward; generates one if there is none
    void ClaimReward(int32_t counter); // does nothing if the chest is already paid
    const RouletteRewardInfo& CurrentRewardInfo() const { return currentRewardInfo; }
    // Pays `info` `counter` times. None: pays CurrentRewardInfo().
    void OpenReward(const std::optional<RouletteRewardInfo>& info, int32_t counter);

    int32_t KeysCount() const;
    void SetKeysCount(int32_t count);
    int32_t LocksCount() const { return 1; } // keys needed for the epic chest

    // The amounts that are credited: coins are doubled
    int32_t Coins1() const { return 2 * smallCoinsCount; }
    int32_t Coins2() const { return 2 * mediumCoinsCount; }
    int32_t Coins3() const { return 2 * largeCoinsCount; }
    int32_t Gems1() const { return smallGemsCount; }
    int32_t Gems2() const { return mediumGemsCount; }
    int32_t Gems3() const { return largeGemsCount; }

    // The characters that could be won at the latest GenerateReward()
    bool IsAvalaibleOrdinaryCharacters() const { return !ordinaryCharacters.empty(); }
    bool IsAvalaiblePremiumCharacters() const { return !premiumCharacters.empty(); }
    std::optional<RouletteRewardInfo> GetRandomOrdinaryCharacter() const;
    std::optional<RouletteRewardInfo> GetRandomPremiumCharacter() const;

private:
    // A chest that the player has earned but not opened yet, as it is stored.
    struct UnopenedChest
    {
        bool isDrawn = false;
        RouletteRewardType type{};
        CharacterNameType character{};

        REFLECT(UnopenedChest, isDrawn, type, character)
    };
    static std::optional<UnopenedChest> StoredChest();
    static void StoreChest(const std::optional<UnopenedChest>& chest);
    static RouletteRewardInfo RewardIn(const UnopenedChest& chest);
    void PayWaitingChest(); // gives the player the stored chest's reward

    void InitializeWeights(const std::string& table);
    void CheckCharacters();
    bool ChooseWeights(); // returns isTournamentCharacterReward for CheckWeights
    void CheckWeights(bool isTournamentCharacterReward);
    int32_t& Weight(RouletteRewardType type) { return weightsInfo[static_cast<size_t>(type)].weight; }
    RouletteRewardInfo FirstReward() const;
    RouletteRewardInfo DrawReward() const;

    int32_t smallCoinsCount = 500, mediumCoinsCount = 750, largeCoinsCount = 1000;
    int32_t smallGemsCount = 1, mediumGemsCount = 2, largeGemsCount = 5;

    std::vector<RouletteRewardInfo> weightsInfo; // one for each RouletteRewardType, in order
    RouletteRewardInfo currentRewardInfo;
    std::vector<Ref<ShopItemCharacter>> ordinaryCharacters, premiumCharacters;

    REFLECT_IN_SOURCE(RouletteManager)
};
