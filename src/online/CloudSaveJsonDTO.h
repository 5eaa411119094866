#pragma once

#include "engine/Reflect.h"

#include <optional>
#include <span>

class ShopItemCharacter;
class StatisticsManager;

// The player's progress as a game service keeps it. A new one holds that of this device; reading one replaces what the
// stored text has, so that what it lacks stays as it is here.
struct CloudSaveJsonDTO
{
    struct CharacterUpgradesData
    {
        std::string productID;
        int32_t upgradeLevel = 0; // 0: none

        REFLECT(CharacterUpgradesData, productID, upgradeLevel)
    };

    // What only ever grows, and how it is read and raised here.
    struct Counter
    {
        int32_t CloudSaveJsonDTO::* saved;
        int32_t (StatisticsManager::*get)() const;
        void (StatisticsManager::*set)(int32_t);
    };
    static std::span<const Counter> Counters();

    CloudSaveJsonDTO();

    std::string ToString() const; // JSON
    std::string ToBytes() const;
    static std::optional<CloudSaveJsonDTO> FromBytes(std::string_view bytes); // none for anything else
    static CharacterUpgradesData GetCharacterUpgradesData(const ShopItemCharacter& character);
    int32_t GetSavedUpgradeLevel(const ShopItemCharacter& character) const;

    int32_t coins = 0, gems = 0, freeGemsReceived = 0;
    int32_t birdsKilled = 0, highScoreBirdsKilled = 0, fruitsSmashed = 0, highscoreFruitsSmashed = 0;
    float totalDamageApplied = 0;
    int32_t winsCount = 0, losesCount = 0, matchesCountVsHuman = 0, matchesCount = 0;
    std::string totalGameTime; // a Duration
    int32_t openedChestsCount = 0, freeChestsOpened = 0;
    int32_t unlockedGameTypes = 0; // GameType's bits
    std::string lastCharacterKey; // the shop's name
    int32_t videosWatched = 0;
    int32_t tournamentEasyWin = 0, tournamentMediumWin = 0, tournamentHardWin = 0;
    int32_t giftsOpened = 0;
    int64_t defeatedCharacters = 0; // only older saves have it, and it isn't applied
    int32_t ratePending = 0; // isn't used
    std::vector<std::string> unlockedCharacters; // the store's names
    std::vector<CharacterUpgradesData> unlockedUpgrades; // of the same
    bool isVSCompTutorialFinished = false, isVSHumanTutorialFinished = false, isAppleGameTutorialFinished = false;
    std::vector<int32_t> unlockedActivations; // TutorialTypes
    int64_t lastDailyGift = 0; // a packed DateTime

    REFLECT(CloudSaveJsonDTO, coins, gems, freeGemsReceived, birdsKilled, highScoreBirdsKilled, fruitsSmashed,
            highscoreFruitsSmashed, totalDamageApplied, winsCount, losesCount, matchesCountVsHuman, matchesCount,
            totalGameTime, openedChestsCount, freeChestsOpened, unlockedGameTypes, lastCharacterKey, videosWatched,
            tournamentEasyWin, tournamentMediumWin, tournamentHardWin, giftsOpened, defeatedCharacters, ratePending,
            unlockedCharacters, unlockedUpgrades, isVSCompTutorialFinished, isVSHumanTutorialFinished,
            isAppleGameTutorialFinished, unlockedActivations, lastDailyGift)
};
