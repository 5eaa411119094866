#pragma once

#include "core/CustomPlayerPrefs.h"
#include "core/SingletonComponent.h"
#include "core/SystemLanguage.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "progression/PlayerClock.h"

#include <functional>

enum class CharacterNameType : int32_t;
enum class GameType : int32_t;
class SoundKey;

ENUM(ICLoudSaveType, None = 0, Needed = 1, UnNeeded = 2, NeededAndRestored = 3) // whether the player wants cloud saves

ENUM(TimeState, None = 0, Normal = 1, Cheated = 2, Undefined = 3) // of the device's clock

// Stored values: read as Name(), written as SetName(value).
#define COUNTER(Name, key)                                                                                             \
    int32_t Name() const { return CustomPlayerPrefs::GetInt(key); }                                                    \
    void Set##Name(int32_t count) { CustomPlayerPrefs::SetInt(key, count); }
#define COUNTER_WITH_EFFECT(Name, key)                                                                                 \
    int32_t Name() const { return CustomPlayerPrefs::GetInt(key); }                                                    \
    void Set##Name(int32_t count);
#define FLAG(Name, key)                                                                                                \
    bool Name() const { return CustomPlayerPrefs::GetBool(key); }                                                      \
    void Set##Name(bool value) { CustomPlayerPrefs::SetBool(key, value); }

// The player's progress: money, counters, dates and what is unlocked. Times are in ticks, see PlayerClock.
class StatisticsManager : public SingletonComponent<StatisticsManager>
{
public:
    static inline Event<int32_t> OnCoinsChanged, OnGemsChanged, OnScoreChanged; // the new value

    // Money. A balance is never negative and never overflows.
    int32_t Coins() const { return CustomPlayerPrefs::GetInt("Coins"); }
    int32_t Gems() const { return CustomPlayerPrefs::GetInt("Gems"); }
    void SetCoins(int32_t value);
    void SetGems(int32_t value);
    // The coins that AddCoins adds: `value` cut to a multiple of 5, and doubled for rewards (isNotSavingMoney).
    static int32_t CreditedCoins(int32_t value, bool isNotSavingMoney);
    void AddCoins(int32_t value, bool isNotSavingMoney);
    void DecreaseCoins(int32_t value);
    void AddGems(int32_t value);
    void DecreaseGems(int32_t value);
    bool SpendGems(int32_t price); // false, and nothing is spent, if the gems don't suffice
    int32_t CoinsFromLastGame() const { return coinsFromLastGame; } // since the last match began
    int32_t GemsFromLastGame() const { return gemsFromLastGame; }

    // Matches
    COUNTER_WITH_EFFECT(MathesCount, "matches_count") // of any mode
    COUNTER_WITH_EFFECT(WinsCount, "wins_count") // against the computer and online
    COUNTER(LosesCount, "loses_count")
    COUNTER(MatchesCountVSHuman, "matches_count_vs_human")
    COUNTER(MatchesCountMultiplayer, "matches_count_multiplayer")
    COUNTER_WITH_EFFECT(MatchesWinsMultiplayer, "matches_wins_multiplayer")
    COUNTER(TournamentEasyWin, "tournament_easy_win")
    COUNTER(TournamentMediumWin, "tournament_medium_win")
    COUNTER_WITH_EFFECT(TournamentHardWin, "tournament_hard_win")
    COUNTER(BirdsKilled, "birds_killed")
    COUNTER_WITH_EFFECT(HighScoreBirdsKilled, "highscore_birds_killed")
    COUNTER(FruitsSmashed, "fruits_smashed")
    COUNTER_WITH_EFFECT(HighScoreFruitsSmashed, "highscore_fruits_smashed")
    int32_t CountMatchesInDay() const { return CustomPlayerPrefs::GetInt("count_matches_in_day"); }
    void SetCountMatchesInDay(int32_t count); // stores 1 instead for the day's first match
    float TotalDamageApplied() const { return CustomPlayerPrefs::GetFloat("total_damage_applied"); }
    void SetTotalDamageApplied(float damage) { CustomPlayerPrefs::SetFloat("total_damage_applied", damage); }

    // Chests, gifts and the rest
    COUNTER_WITH_EFFECT(TotalSeesionCount, "TotalSeesionCount") // launches
    COUNTER_WITH_EFFECT(OpenedChestsCount, "opened_chets")
    COUNTER_WITH_EFFECT(VideosWatched, "videos_watched")
    COUNTER(FreeChestsOpened, "free_chests_opened")
    COUNTER(GiftsOpened, "gifts_opened")
    COUNTER(CharactersBoughtOnBucks, "characters_bought_on_bucks")
    COUNTER(SpentBucks, "spent_bucks")
    int32_t FreeGemsReceived() const { return CustomPlayerPrefs::GetInt("free_gems_received", 2); }
    void SetFreeGemsReceived(int32_t count) { CustomPlayerPrefs::SetInt("free_gems_received", count); }
    FLAG(AreGemsBought, "gems_bought") // gems for videos don't count
    void SetCurrentOpenedGiftNumber(int32_t number);
    FLAG(NewAdsAdded, "new_ads_added")
    FLAG(IsFennelhopButtonClicked, "fennel_hop_button_clicked")
    COUNTER(LastMatchShowedFennelhopAnnouncer, "last_match_showed_fennel_hop_announcer")
    bool IsNeedShowFennelhopAnnouncer() const { return false; }
    ICLoudSaveType ICloudStore() const;
    void SetICloudStore(ICLoudSaveType type);

    // Modes
    GameType UnlockedGameTypes() const; // as bits
    void SetUnlockedGameTypes(GameType types);
    bool IsUnlockedMode(GameType mode) const;
    void CheckUnlockGameModes(); // unlocks the modes for which ProgressTowards has reached UnlockBorder
    int32_t ProgressTowards(GameType mode) const; // the matches that count towards unlocking the mode
    static int32_t UnlockBorder(GameType mode); // the number of matches needed to unlock it
    void UnlockMode(GameType modes);

    // Fighters
    CharacterNameType LastCharacterNameType() const; // the player's fighter in the last match
    void SetLastCharacterNameType(CharacterNameType type);
    std::string LastCharacterID() const { return CustomPlayerPrefs::GetString("last_character"); }
    void SetLastCharacterID(const std::string& shopItemID)
    {
        CustomPlayerPrefs::SetString("last_character", shopItemID);
    }
    const std::vector<CharacterNameType>& DefeatedCharacters();
    void SetDefeatedCharacters(const std::vector<CharacterNameType>& characters);
    const std::vector<CharacterNameType>& RoulettePlayedCharacters(); // whose chest the player has already taken
    void SetRoulettePlayedCharacters(const std::vector<CharacterNameType>& characters);
    int64_t LastRoulettePlayedDay() const;
    void SetLastRoulettePlayedDay(int64_t date); // resets RoulettePlayedCharacters, but at most once a day

    // Dates
    int32_t DaysSinceFirstLaunch() const;
    int32_t DaysSinceLastFirstWin() const;
    int32_t DaysSinceLastPromoFetcher() const;
    int32_t SecondsSinceLastMisteryBox() const;
    int64_t FirstLaunchTime() const;
    int64_t LastMatchesInDay() const;
    void SetLastMatchesInDay(int64_t date);
    int64_t LastFirstDailyWin() const;
    void SetLastFirstDailyWin(int64_t date);
    int64_t LastPromoFetcher() const; // when a promoted post was offered
    void SetLastPromoFetcher(int64_t date);
    int64_t LastMisteryBox() const;
    void SetLastMisteryBox(int64_t date);
    int64_t GameTime(); // since the game came to the foreground
    int64_t TotalGameTime() const;
    void SetTotalGameTime(int64_t span);

    // How far the device's clock was set ahead of the right time.
    int64_t CheatedTime() const { return cheatedTime; }
    void SetCheatedTime(int64_t span);
    TimeState CurrentTimeState() const { return currentTimeState; }
    void SetCurrentTimeState(TimeState state) { currentTimeState = state; }
    using WhenTimeChecked = std::function<void(int64_t cheatedTime, TimeState)>;
    Routine CheckServerTime(WhenTimeChecked whenChecked); // there is no time server: the callback is never called

    static SystemLanguage CurrentLanguage(); // the player's choice; at first, the device's language
    void SetCurrentLanguage(SystemLanguage language);

    void SendEvent(const std::string& eventName, std::optional<float> value = {}); // to the marketing services

    // The score of the current match, not stored
    int32_t Score() const { return score; }
    void SetScore(int32_t value);
    void ResetStatistics() { SetScore(0); }

    int32_t MenuScreensCount = 0; // how often the main menu was shown since the launch

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationFocus(bool hasFocus) override;
    void OnApplicationQuit() override { OnApplicationPause(true); }

private:
    void ChangeBalance(const std::string& key, int32_t value, const Event<int32_t>& event, SoundKey sound);
    void CheckUnlockMode(GameType mode);
    void GameCenterManager_OnAuthentication(bool isSignedIn);
    void AdvertisingManager_OnVideoAdFinish(bool isEarned);
    void GameManager_OnGameStart();
    void CustomGUI_OnDebugGUI();
    std::vector<CharacterNameType> LegacyDefeatedCharacters() const;

    int32_t score = 0;
    int32_t coinsFromLastGame = 0, gemsFromLastGame = 0;
    int64_t gameStartTime = 0; // date at which the game came to the foreground
    int64_t cheatedTime = 0;
    TimeState currentTimeState = TimeState::None;
    std::vector<CharacterNameType> defeatedCharacters;
    std::optional<std::vector<CharacterNameType>> roulettePlayedCharacters;

    REFLECT_IN_SOURCE(StatisticsManager)
};

#undef COUNTER
#undef COUNTER_WITH_EFFECT
#undef FLAG
