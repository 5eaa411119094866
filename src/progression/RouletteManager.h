#pragma once

#include "core/SingletonComponent.h"

#include <optional>

enum class CharacterNameType : int32_t;
class ShopItemCharacter;

ENUM(RouletteRewardType, Coins1, Coins2, Coins3, Ordinary, Premium, Gems1, Gems2, Gems3) // rows of the weight tables

struct RouletteRewardInfo
{
    int32_t weight = 0; // of this row and all before it
    RouletteRewardType type{};
    Ref<ShopItemCharacter> viveze; // who is won

    std::string WinDescription(int32_t counter) const; // "3000 coins"; empty for a character that is missing
};

// Chests: what is in them, by weights that follow from what the player still lacks, and the keys to the epic one. What
// a chest holds is the player's from the moment it is drawn; if the game ends before it was shown, the next start pays.
class RouletteManager : public SingletonComponent<RouletteManager>
{
public:
    void OnCreate() override;
    void OnFirstFrame() override;

    // A chest in three steps: the player has earned it; it is drawn, to be shown; it is paid, `counter` times over.
    void AddChest();
    RouletteRewardInfo GenerateReward();
    RouletteRewardInfo RewardToShow(); // what was drawn and isn't paid yet, or else a new draw
    void ClaimReward(int32_t counter); // once for each draw
    const RouletteRewardInfo& CurrentRewardInfo() const { return currentRewardInfo; }
    void OpenReward(const std::optional<RouletteRewardInfo>& info, int32_t counter); // none: the one last drawn

    int32_t KeysCount() const;
    void SetKeysCount(int32_t count);
    int32_t LocksCount() const { return 1; } // keys that the epic chest takes

    // Amounts as they are credited
    int32_t Coins1() const { return 2 * smallCoinsCount; }
    int32_t Coins2() const { return 2 * mediumCoinsCount; }
    int32_t Coins3() const { return 2 * largeCoinsCount; }
    int32_t Gems1() const { return smallGemsCount; }
    int32_t Gems2() const { return mediumGemsCount; }
    int32_t Gems3() const { return largeGemsCount; }

    // Who could be won when the last chest was drawn
    bool IsAvalaibleOrdinaryCharacters() const { return !ordinaryCharacters.empty(); }
    bool IsAvalaiblePremiumCharacters() const { return !premiumCharacters.empty(); }
    std::optional<RouletteRewardInfo> GetRandomOrdinaryCharacter() const;
    std::optional<RouletteRewardInfo> GetRandomPremiumCharacter() const;

private:
    // A chest that was earned and isn't paid yet, as it is stored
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
    void PayWaitingChest(); // which nobody will see

    void InitializeWeights(const std::string& table);
    void CheckCharacters();
    bool ChooseWeights(); // true if a premium character is the reward of a hard tournament
    void CheckWeights(bool isTournamentCharacterReward);
    int32_t& Weight(RouletteRewardType type) { return weightsInfo[static_cast<size_t>(type)].weight; }
    RouletteRewardInfo FirstReward() const;
    RouletteRewardInfo DrawReward() const;

    int32_t smallCoinsCount = 500, mediumCoinsCount = 750, largeCoinsCount = 1000;
    int32_t smallGemsCount = 1, mediumGemsCount = 2, largeGemsCount = 5;

    std::vector<RouletteRewardInfo> weightsInfo; // one for each type, in their order
    RouletteRewardInfo currentRewardInfo;
    std::vector<Ref<ShopItemCharacter>> ordinaryCharacters, premiumCharacters;

    REFLECT_IN_SOURCE(RouletteManager)
};
