#pragma once

#include "engine/Reflect.h"
#include "online/GameCenterManager.h"

#include <optional>

// The player's progress as earlier versions of the game saved it. Fields have the same names as in CloudSaveJsonDTO.
struct GameCenterManager::CloudSaveDataObject
{
    static std::optional<CloudSaveDataObject> FromBytes(std::string_view bytes); // none if the bytes aren't such a save

    int32_t coins = 0;
    int32_t birdsKilled = 0, highScoreBirdsKilled = 0, fruitsSmashed = 0, highscoreFruitsSmashed = 0;
    float totalDamageApplied = 0;
    int32_t winsCount = 0, losesCount = 0, matchesCountVsHuman = 0, matchesCount = 0;
    int64_t totalGameTime = 0; // ticks
    int32_t openedChestsCount = 0, freeChestsOpened = 0;
    int32_t unlockedGameTypes = 0;
    std::string lastCharacterKey;
    int32_t videosWatched = 0;
    int32_t tournamentEasyWin = 0, tournamentMediumWin = 0, tournamentHardWin = 0;
    int32_t giftsOpened = 0;
    int64_t defeatedCharacters = 0;

    REFLECT(CloudSaveDataObject, coins, birdsKilled, highScoreBirdsKilled, fruitsSmashed, highscoreFruitsSmashed,
            totalDamageApplied, winsCount, losesCount, matchesCountVsHuman, matchesCount, totalGameTime,
            openedChestsCount, freeChestsOpened, unlockedGameTypes, lastCharacterKey, videosWatched, tournamentEasyWin,
            tournamentMediumWin, tournamentHardWin, giftsOpened, defeatedCharacters)
};
