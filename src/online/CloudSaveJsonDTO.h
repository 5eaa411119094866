#pragma once

#include "engine/Reflect.h"

#include <optional>
#include <span>

class ShopItemCharacter;
class StatisticsManager;

// The player's progress as the game service stores it. The constructor fills in this device's progress. Reading a save
// then replaces only the fields that the save contains.
struct CloudSaveJsonDTO
{
    struct CharacterUpgradesData
    {
        std::string productID;
        int32_t upgradeLevel = 0; // 0: none

        REFLECT(CharacterUpgradesData, productID, upgradeLevel)
    };

    // A value that is merged by keeping the higher one, with its getter and setter on this device.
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
    static std::optional<CloudSaveJsonDTO> FromBytes(std::string_view bytes); // none if the bytes aren't such a save
    static CharacterUpgradesData GetCharacterUpgradesData(const ShopItemCharacter& character);
    int32_t GetSavedUpgradeLevel(const ShopItemCharacter& character) const;

    int32_t coins = 0, gems = 0, freeGemsReceived = 0;
    int32_t birdsKilled = 0, highScoreBirdsKilled = 0, fruitsSmashed = 0, highscoreFruitsSmashed = 0;
    float totalDamageApplied = 0;
    int32_t winsCount = 0, losesCount = 0, matchesCountVsHuman = 0, matchesCount = 0;
    std::string totalGameTime; // a Duration
    int32_t openedChestsCount = 0, freeChestsOpened = 0;
    int32_t unlockedGameTypes = 0; // GameType's bits
    std::string lastCharacterKey; // a ShopItemID
    int32_t videosWatched = 0;
    int32_t tournamentEasyWin = 0, tournamentMediumWin = 0, tournamentHardWin = 0;
    int32_t giftsOpened = 0;
    int64_t defeatedCharacters = 0; // isn't used
    int32_t ratePending = 0; // isn't used
    std::vector<std::string> unlockedCharacters; // ProductIDs
    std::vector<CharacterUpgradesData> unlockedUpgrades; // of unlockedCharacters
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
