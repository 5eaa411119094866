#pragma once

#include "core/CharacterNameType.h"
#include "core/CustomPlayerPrefs.h"
#include "core/GameType.h"
#include "core/SingletonComponent.h"
#include "core/SystemLanguage.h"
#include "engine/Event.h"

// A stored counter: read as Name(), written as SetName(count).
#define COUNTER(Name, key)                                                                                             \
    int32_t Name() const { return CustomPlayerPrefs::GetInt(key); }                                                    \
    void Set##Name(int32_t count) { CustomPlayerPrefs::SetInt(key, count); }

// The player's progress in numbers.
class StatisticsManager : public SingletonComponent<StatisticsManager>
{
public:
    static inline Event<int32_t> OnScoreChanged;

    COUNTER(TotalSeesionCount, "TotalSeesionCount") // launches
    COUNTER(WinsCount, "wins_count")
    COUNTER(LosesCount, "loses_count")
    COUNTER(MatchesCountVSHuman, "matches_count_vs_human")
    COUNTER(MatchesCountMultiplayer, "matches_count_multiplayer")
    COUNTER(MatchesWinsMultiplayer, "matches_wins_multiplayer")
    COUNTER(CountMatchesInDay, "count_matches_in_day")
    COUNTER(LastCharacterNameType, "last_character_name_type")
    COUNTER(OpenedChestsCount, "opened_chets")
    COUNTER(BirdsKilled, "birds_killed")
    COUNTER(HighScoreBirdsKilled, "highscore_birds_killed")
    COUNTER(FruitsSmashed, "fruits_smashed")
    COUNTER(HighScoreFruitsSmashed, "highscore_fruits_smashed")

    void OnFirstFrame() override;

    SystemLanguage CurrentLanguage() const; // the device's until the player chooses one
    void SetCurrentLanguage(SystemLanguage language);

    int32_t MathesCount() const { return CustomPlayerPrefs::GetInt("matches_count"); }
    void SetMathesCount(int32_t count); // may unlock modes

    GameType UnlockedGameTypes() const; // as bits
    void CheckUnlockGameModes();        // those whose matches have been played; the numbers are the game manager's

    float TotalDamageApplied() const { return CustomPlayerPrefs::GetFloat("total_damage_applied"); }
    void SetTotalDamageApplied(float damage) { CustomPlayerPrefs::SetFloat("total_damage_applied", damage); }

    int32_t DaysSinceLastFirstWin() const;
    void SetLastFirstDailyWin(int64_t localTicks);
    std::vector<CharacterNameType> DefeatedCharacters() const;
    void SetDefeatedCharacters(const std::vector<CharacterNameType>& characters);

    // Of the present match, not stored
    int32_t Score() const { return score; }
    void SetScore(int32_t value);
    void ResetStatistics() { SetScore(0); }

private:
    void CheckUnlockMode(GameType mode);

    int32_t score = 0;

    REFLECT(StatisticsManager)
};

#undef COUNTER
