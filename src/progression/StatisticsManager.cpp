/*
 * Keeps the player's lasting statistics: balances, match counters, unlocked modes, defeated
 * fighters, dates and language. Most values live in CustomPlayerPrefs and are read from there when
 * needed, while the lists of characters are also cached in members. Several setters do more than
 * store: they send telemetry, update leaderboards, unlock modes or give a character once a count
 * is high enough, so a new value should go through them rather than straight into the preferences.
 * Coins and gems all pass through ChangeBalance, which saves the balance and tells the listeners.
 * Game time is gathered from one pause of the application to the next.
 */
#include "progression/StatisticsManager.h"

#include "core/ArrayExtention.h"
#include "core/CharacterNameType.h"
#include "core/CustomGUI.h"
#include "core/DebugBuild.h"
#include "core/GUI.h"
#include "core/GameType.h"
#include "core/LocalisationManager.h"
#include "core/StoredRecord.h"
#include "duel/Mode.h"
#include "engine/Screen.h"
#include "online/GameCenterManager.h"
#include "platform/AdvertisingManager.h"
#include "platform/NotifyManager.h"
#include "platform/plugins/NxFacebookManager.h"
#include "platform/plugins/NxTapjoyManager.h"
#include "platform/plugins/NxTenjinManager.h"
#include "platform/telemetry/AdjustManager.h"
#include "progression/GiftManager.h"
#include "progression/MicroachievementsManager.h"
#include "progression/ProposalManager.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "session/GameManager.h"
#include "session/ObjectsSpawner.h"
#include "sound/AudioManager.h"
#include "ui/GUIScreenManager.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

REFLECT_FIELDS(StatisticsManager)

static const std::string lastCharacterNameTypeKey = "last_character_name_type", languageKey = "language_type",
                         unlockedKey = "unlocked_game_types", matchesInDayKey = "count_matches_in_day",
                         lastMatchesInDayKey = "last_matches_in_day", roulettePlayedDayKey = "last_roulette_played_day",
                         firstDailyWinKey = "last_first_daily_win_date", promoFetcherKey = "last_promo_fetcher",
                         misteryBoxKey = "last_mistery_box";

// ---- Lifecycle ----

void StatisticsManager::OnCreate()
{
    SingletonComponent::OnCreate();
    gameStartTime = PlayerClock::Now();
    NxFacebookManager::Initialize();
    NxTenjinManager::Initialize();
}

void StatisticsManager::OnEnable()
{
    ListenWhileEnabled(GameCenterManager::OnAuthentication, &StatisticsManager::GameCenterManager_OnAuthentication);
    ListenWhileEnabled(AdvertisingManager::OnVideoAdFinish, &StatisticsManager::AdvertisingManager_OnVideoAdFinish);
    ListenWhileEnabled(GameManager::OnGameStart, &StatisticsManager::GameManager_OnGameStart);
    if (isDebugBuild)
        ListenWhileEnabled(CustomGUI::OnDebugGUI, &StatisticsManager::CustomGUI_OnDebugGUI);
    CheckServerTime(nullptr);
}

void StatisticsManager::OnFirstFrame()
{
    // Starts the count again, so the time spent loading between OnCreate and the first frame isn't
    // counted as game time.
    gameStartTime = PlayerClock::Now();
    NxTapjoyManager::Initialize();
    LocalisationManager::Instance()->ChangeLanguage(CurrentLanguage());
}

void StatisticsManager::GameManager_OnGameStart()
{
    MicroachievementsManager::Instance()->PayAll(); // so that earlier awards don't count for this match
    // AddCoins and AddGems add to these two totals whatever the source, so they hold everything
    // credited since the latest game start.
    coinsFromLastGame = 0;
    gemsFromLastGame = 0;
}

void StatisticsManager::GameCenterManager_OnAuthentication(bool isSignedIn)
{
    if (!isSignedIn)
        return;
    GameCenterManager* service = GameCenterManager::Instance();
    // The setters report a score when it changes; this sends the stored values again at each
    // sign-in, which also covers results reached while signed out.
    service->ReportWinsLeaderboardScore(WinsCount());
    service->ReportApplesLeaderboardScore(HighScoreFruitsSmashed());
    service->ReportBirdsLeaderboardScore(HighScoreBirdsKilled());
}

void StatisticsManager::AdvertisingManager_OnVideoAdFinish(bool isEarned)
{
    // Goes through the setter rather than the preference, because the setter also checks whether
    // the video gift is due.
    if (isEarned)
        SetVideosWatched(VideosWatched() + 1);
}

void StatisticsManager::CustomGUI_OnDebugGUI()
{
    constexpr float size = 50;
    constexpr int32_t allModes = 62, manyWins = 10;
    const auto centre = static_cast<float>(Screen::Width()) / 2, bottom = static_cast<float>(Screen::Height());
    if (GUI::Button({centre, bottom - size, size, size}, "Unlock"))
    {
        // UnlockMode takes a set of bits, so a single call opens several modes. The setter for
        // hard wins below can also give the tournament's gift character.
        UnlockMode(static_cast<GameType>(allModes));
        SetTournamentEasyWin(manyWins);
        SetTournamentMediumWin(manyWins);
        SetTournamentHardWin(manyWins);
    }
    if (GUI::Button({centre, bottom - 2 * size, size, size}, "UnClicked"))
        SetIsFennelhopButtonClicked(false);
}

void StatisticsManager::OnApplicationPause(bool isPaused)
{
    // The total has to be updated before gameStartTime is overwritten. A start at 10:00 and a
    // pause at 10:20 add 20 minutes. The maximum then makes GameTime return 0, so a second pause
    // in a row adds nothing.
    if (isPaused)
        SetTotalGameTime(TotalGameTime() + GameTime());
    // Time in the background doesn't count.
    gameStartTime = isPaused ? std::numeric_limits<int64_t>::max() : PlayerClock::Now();
}

void StatisticsManager::OnApplicationFocus(bool) { CheckServerTime(nullptr); }

void StatisticsManager::SendEvent(const std::string& eventName, std::optional<float> value)
{
    if (eventName.empty())
        return;
    // An event without a value reaches Facebook as 0 but Tenjin as an empty string. Tenjin gets
    // whole numbers, rounded to the nearest: 2.5 becomes 3.
    NxFacebookManager::LogEvent(eventName, value.value_or(0));
    NxTenjinManager::LogEvent(eventName, value ? std::to_string(std::lround(*value)) : "");
}

// ---- Money ----

static int32_t WithinInt(int64_t value)
{
    return static_cast<int32_t>(
        std::clamp<int64_t>(value, std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()));
}

void StatisticsManager::ChangeBalance(const std::string& key, int32_t value, const Event<int32_t>& event,
                                      SoundKey sound)
{
    // Setting the balance it already has causes no save, no event and no sound.
    if (value == CustomPlayerPrefs::GetInt(key))
        return;
    // A balance doesn't go below zero: taking 50 from 30 leaves 0. It is stored before the event,
    // so a listener that reads the preference finds the new balance.
    const int32_t balance = std::max(value, 0);
    CustomPlayerPrefs::SetInt(key, balance);
    CustomPlayerPrefs::SaveAfterFrame();
    event(balance);
    AudioManager::PlayAudioWithKey(sound);
}

void StatisticsManager::SetCoins(int32_t value) { ChangeBalance("Coins", value, OnCoinsChanged, "coins_changing"); }
void StatisticsManager::SetGems(int32_t value) { ChangeBalance("Gems", value, OnGemsChanged, "gems_changing"); }

int32_t StatisticsManager::CreditedCoins(int32_t value, bool isNotSavingMoney)
{
    // Integer division rounds towards zero to a multiple of 5: 103 gives 100, or 200 when
    // isNotSavingMoney is set, and 4 gives nothing. The doubling is done in 64 bits and then
    // limited, so 2000000000 becomes 2147483647 rather than overflowing.
    const int64_t fives = value / 5 * 5;
    return WithinInt(isNotSavingMoney ? fives * 2 : fives);
}

void StatisticsManager::AddCoins(int32_t value, bool isNotSavingMoney)
{
    // The type is 64 bits wide so that both sums below are formed without overflow before
    // WithinInt limits them.
    const int64_t credited = CreditedCoins(value, isNotSavingMoney);
    coinsFromLastGame = WithinInt(coinsFromLastGame + credited);
    SetCoins(WithinInt(Coins() + credited));
}

void StatisticsManager::AddGems(int32_t value)
{
    // Gems are credited exactly as given, without the rounding and doubling that coins get.
    gemsFromLastGame = WithinInt(int64_t{gemsFromLastGame} + value);
    SetGems(WithinInt(int64_t{Gems()} + value));
}

// Spending takes the exact amount, without rounding to fives, and leaves coinsFromLastGame as it
// was.
void StatisticsManager::DecreaseCoins(int32_t value) { SetCoins(WithinInt(int64_t{Coins()} - value)); }
void StatisticsManager::DecreaseGems(int32_t value) { SetGems(WithinInt(int64_t{Gems()} - value)); }

bool StatisticsManager::SpendGems(int32_t price)
{
    // A price equal to the balance can be paid. On false nothing has changed, so the caller must
    // check the result before handing over the goods.
    if (Gems() < price)
        return false;
    DecreaseGems(price);
    return true;
}

// ---- Counters with further effects ----

// Gives the character to the player once `count` has reached `neededCount`.
static void GiveFor(int32_t count, int32_t neededCount, CharacterNameType name)
{
    ShopItemCharacter* character = ObjectsSpawner::Instance()->GetShopItemCharacter(name);
    // Any count past the border qualifies, so a gift that was missed at the exact number is still
    // given at a later check. Availible prevents giving it twice, and an unknown character is
    // ignored.
    if (count >= neededCount && character && !character->Availible())
        GiftManager::Instance()->OpenSpecialGiftCharacter(character);
}

static void CheckVideoGift(int32_t videosWatched)
{
    const GiftManager* gifts = GiftManager::Instance();
    GiveFor(videosWatched, gifts->VideosForGiftCharacter(), gifts->VideoGiftCharacter());
}

void StatisticsManager::SetMathesCount(int32_t count)
{
    // Stored first, because CheckUnlockGameModes works out its progress from the stored match
    // count.
    CustomPlayerPrefs::SetInt("matches_count", count);
    CheckUnlockGameModes();
    ProposalManager::Instance()->IsForcedPackAvailable = true;
    CheckVideoGift(VideosWatched());

    const std::string eventName = "matches_count";
    // The seventh match sends matches_count_7 as well as matches_count with the value 7; the
    // eighth sends just the latter. A count that jumps over a milestone doesn't send it.
    for (const int32_t milestone : {1, 3, 7, 15, 30, 60})
        if (count == milestone)
            SendEvent(eventName + "_" + std::to_string(count));
    SendEvent(eventName, static_cast<float>(count));
}

void StatisticsManager::SetTotalSeesionCount(int32_t count)
{
    // Without this check, setting the same count again would repeat the milestone event.
    if (count == TotalSeesionCount())
        return;
    CustomPlayerPrefs::SetInt("TotalSeesionCount", count);
    for (const int32_t milestone : {3, 10, 15, 20, 30})
        if (count == milestone)
            SendEvent("session_count_" + std::to_string(count));
}

void StatisticsManager::SetWinsCount(int32_t count)
{
    // Each call counts as a win at this moment, since it also renews last_win_date. Ladder modes
    // depend on this count but aren't checked here; they open at the next CheckUnlockGameModes,
    // which SetMathesCount runs.
    CustomPlayerPrefs::SetInt("wins_count", count);
    AdjustManager::Instance()->TrackMatchWin(count);
    CustomPlayerPrefs::SetDateTime("last_win_date", PlayerClock::Now());
    NotifyManager::Instance()->UpdateNotifications(0, "");
    GameCenterManager::Instance()->ReportWinsLeaderboardScore(count);
}

void StatisticsManager::SetMatchesWinsMultiplayer(int32_t count)
{
    CustomPlayerPrefs::SetInt("matches_wins_multiplayer", count);
    const GiftManager* gifts = GiftManager::Instance();
    GiveFor(count, gifts->MultiplayerWinsForGiftCharacter(), gifts->MultiplayerGiftCharacter());
}

void StatisticsManager::SetTournamentHardWin(int32_t count)
{
    CustomPlayerPrefs::SetInt("tournament_hard_win", count);
    const GiftManager* gifts = GiftManager::Instance();
    GiveFor(count, gifts->LegendaryTournamenWinsForGiftCharacter(), gifts->TournamentGiftCharacter());
}

void StatisticsManager::SetVideosWatched(int32_t count)
{
    CustomPlayerPrefs::SetInt("videos_watched", count);
    CustomPlayerPrefs::SaveAfterFrame();
    CheckVideoGift(count);
}

void StatisticsManager::SetOpenedChestsCount(int32_t count)
{
    CustomPlayerPrefs::SetInt("opened_chets", count);
    MicroachievementsManager::Instance()->CheckLevelAchievementReaching(MicroachievementType::ComeBack, count, nullptr);
}

void StatisticsManager::SetHighScoreBirdsKilled(int32_t count)
{
    CustomPlayerPrefs::SetInt("highscore_birds_killed", count);
    GameCenterManager::Instance()->ReportBirdsLeaderboardScore(count);
}

void StatisticsManager::SetHighScoreFruitsSmashed(int32_t count)
{
    CustomPlayerPrefs::SetInt("highscore_fruits_smashed", count);
    GameCenterManager::Instance()->ReportApplesLeaderboardScore(count);
}

void StatisticsManager::SetCurrentOpenedGiftNumber(int32_t number)
{
    // The number is part of the key, so every gift number has its own entry: 3 is stored under
    // opened_gift_numbers3 and leaves the other entries alone.
    CustomPlayerPrefs::SetInt("opened_gift_numbers" + std::to_string(number), number);
}

ICLoudSaveType StatisticsManager::ICloudStore() const
{
    return static_cast<ICLoudSaveType>(CustomPlayerPrefs::GetInt("icloud_store"));
}

void StatisticsManager::SetICloudStore(ICLoudSaveType type)
{
    CustomPlayerPrefs::SetInt("icloud_store", static_cast<int32_t>(type));
}

void StatisticsManager::SetScore(int32_t value)
{
    // The score is kept in memory, not in the preferences. Listeners are told even when the value
    // is the same as before.
    score = value;
    OnScoreChanged(score);
}

// ---- Modes ----

GameType StatisticsManager::UnlockedGameTypes() const
{
    // The default set applies until something has been stored. UnlockMode stores the whole set, so
    // from then on a change to the default has no effect for that player.
    const GameType atFirst = GameManager::Instance()->DefaultUnlockedGameType();
    return static_cast<GameType>(CustomPlayerPrefs::GetInt(unlockedKey, static_cast<int32_t>(atFirst)));
}

void StatisticsManager::SetUnlockedGameTypes(GameType types)
{
    CustomPlayerPrefs::SetInt(unlockedKey, static_cast<int32_t>(types));
}

bool StatisticsManager::IsUnlockedMode(GameType mode) const
{
    // One shared bit is enough: asked about several modes at once, this is true if any of them is
    // unlocked.
    return (static_cast<int32_t>(UnlockedGameTypes()) & static_cast<int32_t>(mode)) != 0;
}

void StatisticsManager::CheckUnlockGameModes()
{
    for (const GameType mode : Mode::Types())
        if (mode != GameType::None)
            CheckUnlockMode(mode);
}

int32_t StatisticsManager::UnlockBorder(GameType mode)
{
    // The border is a pointer to a method of GameManager, so each mode names the setting it
    // depends on. A mode without one has border 0 and opens as soon as its progress isn't
    // negative.
    const auto border = Mode::Of(mode).unlockBorder;
    return border ? (GameManager::Instance()->*border)() : 0;
}

int32_t StatisticsManager::ProgressTowards(GameType mode) const
{
    // Ladder modes count wins plus matches against humans. The others take all matches without the
    // losses and without those against humans: 20 matches, 6 losses and 4 against humans give 10.
    return Mode::Of(mode).isLadder ? WinsCount() + MatchesCountVSHuman()
                                   : MathesCount() - LosesCount() - MatchesCountVSHuman();
}

void StatisticsManager::CheckUnlockMode(GameType mode)
{
    // A mode that is already open stops here, so that UnlockMode doesn't mark it as new again
    // after each match.
    if (IsUnlockedMode(mode) || ProgressTowards(mode) < UnlockBorder(mode))
        return;
    UnlockMode(mode);
}

void StatisticsManager::UnlockMode(GameType modes)
{
    // The new bits are joined to the stored ones, so nothing already open gets locked: 6 joined
    // with 8 gives 14.
    SetUnlockedGameTypes(
        static_cast<GameType>(static_cast<int32_t>(UnlockedGameTypes()) | static_cast<int32_t>(modes)));

    // isNew points to a flag in GUIScreenManager and is null for modes without one. Flags are set
    // for all modes passed in, including those that were open before.
    for (const GameType mode : Mode::Types())
        if ((static_cast<int32_t>(modes) & static_cast<int32_t>(mode)) != 0 && Mode::Of(mode).isNew)
            GUIScreenManager::Instance()->*Mode::Of(mode).isNew = true;
}

// ---- Fighters ----

using NameTypes = std::vector<CharacterNameType>;

CharacterNameType StatisticsManager::LastCharacterNameType() const
{
    // A stored 0 counts as no choice. The search then goes on with the shop item of
    // LastCharacterID, then the first character in the shop, and ends with None if the shop has no
    // characters.
    if (const int32_t stored = CustomPlayerPrefs::GetInt(lastCharacterNameTypeKey))
        return static_cast<CharacterNameType>(stored);

    ShopManager* shop = ShopManager::Instance();
    const ShopItemCharacter* item = shop->GetShopItemCharacter(LastCharacterID());
    if (!item)
        item = ArrayExtention::FirstObject(shop->AvailableCharacters());
    return item ? item->CurrentNameType() : CharacterNameType::None;
}

void StatisticsManager::SetLastCharacterNameType(CharacterNameType type)
{
    CustomPlayerPrefs::SetInt(lastCharacterNameTypeKey, static_cast<int32_t>(type));
}

const std::vector<CharacterNameType>& StatisticsManager::DefeatedCharacters()
{
    // The old format is used while the new list is missing. Reading it doesn't convert the save;
    // that happens when SetDefeatedCharacters next stores a list. An empty result is looked up
    // again at each call.
    if (defeatedCharacters.empty())
        defeatedCharacters = CustomPlayerPrefs::GetString("defeated_characters_list").empty()
                                 ? LegacyDefeatedCharacters()
                                 : StoredRecord::Get<NameTypes>("defeated_characters_list");
    return defeatedCharacters;
}

// Older versions stored the defeated characters as bits, one for each of the first 64 characters in the shop.
std::vector<CharacterNameType> StatisticsManager::LegacyDefeatedCharacters() const
{
    int64_t bits = CustomPlayerPrefs::GetInt("defeated_characters");
    // The 64-bit text takes precedence over the older number. If it can't be parsed, from_chars
    // leaves bits unchanged and the number still counts.
    if (const std::string text = CustomPlayerPrefs::GetString("defeated_characters_64"); !text.empty())
        std::from_chars(text.data(), text.data() + text.size(), bits);

    std::vector<CharacterNameType> defeated;
    const auto& items = ShopManager::Instance()->AvailableCharacters();
    // Bit i belongs to the character at index i of AvailableCharacters, so bits of 5 (binary 101)
    // mean the first and third. Reordering the shop's table would give old saves other characters.
    // The limit of 64 also keeps the shift within the width of the type.
    for (size_t i = 0; i < std::min<size_t>(items.size(), 64); i++)
        if (static_cast<uint64_t>(bits) >> i & 1)
            defeated.push_back(items[i]->Infos().front().characterNameType);
    return defeated;
}

void StatisticsManager::SetDefeatedCharacters(const std::vector<CharacterNameType>& characters)
{
    defeatedCharacters = characters;
    StoredRecord::Set("defeated_characters_list", characters);
}

const std::vector<CharacterNameType>& StatisticsManager::RoulettePlayedCharacters()
{
    // An optional tells an empty list from one that hasn't been loaded, so here an empty list is
    // cached too.
    if (!roulettePlayedCharacters)
        roulettePlayedCharacters = StoredRecord::Get<NameTypes>("roulette_played_characters");
    return *roulettePlayedCharacters;
}

void StatisticsManager::SetRoulettePlayedCharacters(const std::vector<CharacterNameType>& characters)
{
    roulettePlayedCharacters = characters;
    StoredRecord::Set("roulette_played_characters", characters);
}

// ---- Dates ----

int64_t StatisticsManager::LastRoulettePlayedDay() const
{
    return PlayerClock::Past(roulettePlayedDayKey, PlayerClock::Now());
}

void StatisticsManager::SetLastRoulettePlayedDay(int64_t date)
{
    // Counts full 24-hour spans, not calendar days: 20 hours after the stored date nothing
    // changes, while after 24 hours the new date is stored and the list of played characters
    // starts empty.
    if (date - LastRoulettePlayedDay() < PlayerClock::day)
        return;
    CustomPlayerPrefs::SetDateTime(roulettePlayedDayKey, date);
    SetRoulettePlayedCharacters({});
}

int64_t StatisticsManager::LastMatchesInDay() const
{
    return PlayerClock::Past(lastMatchesInDayKey, PlayerClock::Now());
}

void StatisticsManager::SetLastMatchesInDay(int64_t date) { CustomPlayerPrefs::SetDateTime(lastMatchesInDayKey, date); }

void StatisticsManager::SetCountMatchesInDay(int32_t count)
{
    const int64_t now = PlayerClock::Now();
    // Dividing by the length of a day gives the day's number, so 23:50 and 00:10 are different
    // days. The old date must be read before SetLastMatchesInDay replaces it. On a new day the
    // given count is ignored and the stored one starts at 1.
    const bool isSameDay = LastMatchesInDay() / PlayerClock::day == now / PlayerClock::day;
    CustomPlayerPrefs::SetInt(matchesInDayKey, isSameDay ? count : 1);
    SetLastMatchesInDay(now);
}

int64_t StatisticsManager::FirstLaunchTime() const
{
    const std::string key = "first_launch_time";
    // The first call fixes the date for good, so this getter also writes. Later calls find the key
    // and leave it alone.
    if (!CustomPlayerPrefs::HasKey(key))
        CustomPlayerPrefs::SetDateTime(key, PlayerClock::Now());
    return PlayerClock::Past(key, PlayerClock::Now());
}

// An event that has never happened counts as two days old, so that it can happen on the first day.
static int64_t PastOrTwoDaysAgo(const std::string& key)
{
    return PlayerClock::Past(key, PlayerClock::Now() - 2 * PlayerClock::day);
}

int64_t StatisticsManager::LastFirstDailyWin() const { return PastOrTwoDaysAgo(firstDailyWinKey); }
void StatisticsManager::SetLastFirstDailyWin(int64_t date) { CustomPlayerPrefs::SetDateTime(firstDailyWinKey, date); }

int64_t StatisticsManager::LastPromoFetcher() const { return PastOrTwoDaysAgo(promoFetcherKey); }
void StatisticsManager::SetLastPromoFetcher(int64_t date) { CustomPlayerPrefs::SetDateTime(promoFetcherKey, date); }

int64_t StatisticsManager::LastMisteryBox() const { return PastOrTwoDaysAgo(misteryBoxKey); }
void StatisticsManager::SetLastMisteryBox(int64_t date) { CustomPlayerPrefs::SetDateTime(misteryBoxKey, date); }

// Counts whole days that have passed, not changes of date: 47 hours give 1. For an event that has
// never happened, the default of two days ago gives 2.
static int32_t DaysSince(int64_t date) { return static_cast<int32_t>((PlayerClock::Now() - date) / PlayerClock::day); }

int32_t StatisticsManager::DaysSinceFirstLaunch() const { return DaysSince(FirstLaunchTime()); }
int32_t StatisticsManager::DaysSinceLastFirstWin() const { return DaysSince(LastFirstDailyWin()); }
int32_t StatisticsManager::DaysSinceLastPromoFetcher() const { return DaysSince(LastPromoFetcher()); }

int32_t StatisticsManager::SecondsSinceLastMisteryBox() const
{
    // For a box that was never opened this gives about 172800, the seconds in two days.
    return WithinInt((PlayerClock::Now() - LastMisteryBox()) / PlayerClock::second);
}

int64_t StatisticsManager::GameTime()
{
    const int64_t now = PlayerClock::Now();
    // If play began at 12:00 and the clock is set back to 11:00, the start moves to 11:00 as well
    // and counting goes on from 0 instead of giving a negative time.
    gameStartTime = std::min(gameStartTime, now); // the clock may have been set back
    return now - gameStartTime;
}

// Ticks, stored as text because a stored number has only 32 bits.
int64_t StatisticsManager::TotalGameTime() const
{
    // Missing or unreadable text leaves the span at 0, and a negative one is raised to 0, so
    // callers can add to the result without checking it.
    int64_t span = 0;
    const std::string text = CustomPlayerPrefs::GetString("total_game_time");
    std::from_chars(text.data(), text.data() + text.size(), span);
    return std::max<int64_t>(span, 0);
}

void StatisticsManager::SetTotalGameTime(int64_t span)
{
    CustomPlayerPrefs::SetString("total_game_time", std::to_string(span));
}

void StatisticsManager::SetCheatedTime(int64_t span)
{
    constexpr int64_t tolerance = 5 * PlayerClock::minute;
    cheatedTime = span;
    // A difference of exactly five minutes is still Normal, and so is any negative one; six
    // minutes give Cheated.
    currentTimeState = span > tolerance ? TimeState::Cheated : TimeState::Normal;
}

Routine StatisticsManager::CheckServerTime(WhenTimeChecked)
{
    co_await NextFrame();
    currentTimeState = TimeState::Undefined;
}

// ---- Language ----

SystemLanguage StatisticsManager::CurrentLanguage()
{
    // The default of -1 marks a language that was never set, since 0 may be a real language. The
    // device's language is then stored, so changing it on the device later doesn't change the
    // game's.
    if (CustomPlayerPrefs::GetInt(languageKey, -1) < 0)
        CustomPlayerPrefs::SetInt(languageKey, static_cast<int32_t>(DeviceLanguage()));
    return static_cast<SystemLanguage>(CustomPlayerPrefs::GetInt(languageKey));
}

void StatisticsManager::SetCurrentLanguage(SystemLanguage language)
{
    // Stores the choice for the next start. The texts on screen follow
    // LocalisationManager::ChangeLanguage, which OnFirstFrame calls with the stored language.
    CustomPlayerPrefs::SetInt(languageKey, static_cast<int32_t>(language));
}
