#pragma once

#include "core/JsonFields.h"

#include <optional>

// The player's progress as ICloudManager saves it, in JSON. Characters are identified by their ShopItemID().
struct SavedProgressData
{
    struct UpgradedCharactersData
    {
        std::string characterID;
        int32_t upgradeLevel = 0;

        REFLECT(UpgradedCharactersData, characterID, upgradeLevel)
    };

    static SavedProgressData OfThisDevice();
    std::string ToText() const;
    static std::optional<SavedProgressData> FromText(std::string_view text); // none if the text isn't valid

    // Restores the saved fighters and money, even if this device has more. The match counters are restored only if they
    // show at least as much progress as this device's.
    void Restore() const;

    std::optional<std::vector<std::string>> boughtCharactersID; // none: the save isn't valid
    std::vector<UpgradedCharactersData> upgradedCharactersData;
    int32_t coinsProgress = 0, gemsProgress = 0, freeGemsReceived = 0;
    int32_t matchesCount = 0, winsCount = 0, losesCount = 0, matchesCountVSHuman = 0;
    int32_t matchesCountMultiplayer = 0, matchesWinsMultiplayer = 0;
    int32_t tournamentEasyWinsCount = 0, tournamentMediumWinsCount = 0, tournamentHardWinsCount = 0;

private:
    void RestoreCounters() const;
    void RestoreCharacters() const;

    REFLECT(SavedProgressData, boughtCharactersID, upgradedCharactersData, coinsProgress, gemsProgress,
            freeGemsReceived, matchesCount, winsCount, losesCount, matchesCountVSHuman, matchesCountMultiplayer,
            matchesWinsMultiplayer, tournamentEasyWinsCount, tournamentMediumWinsCount, tournamentHardWinsCount)
};
