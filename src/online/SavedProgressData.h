#pragma once

#include "core/JsonFields.h"

#include <optional>

// The progress as the second cloud store keeps it, in JSON. Characters go by the shop's names.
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
    static std::optional<SavedProgressData> FromText(std::string_view text); // none if it isn't a sound one

    // Makes this device's progress the stored one: its fighters, levels and money exactly. Counters are taken together,
    // and only if none of them falls.
    void Restore() const;

    std::optional<std::vector<std::string>> boughtCharactersID; // a text without them isn't taken for a progress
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
