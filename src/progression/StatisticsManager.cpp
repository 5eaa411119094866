#include "progression/StatisticsManager.h"

#include "core/Json.h"
#include "core/LocalisationManager.h"
#include "engine/Clock.h"
#include "session/GameManager.h"
#include "session/Managers.h"

static const std::string lastFirstWinKey = "last_first_daily_win_date", defeatedKey = "defeated_characters_list",
                         languageKey = "language_type", unlockedKey = "unlocked_game_types";

void StatisticsManager::OnFirstFrame()
{
    Managers::Instance()->CachedLocalisationManager()->ChangeLanguage(CurrentLanguage());
}

SystemLanguage StatisticsManager::CurrentLanguage() const
{
    if (CustomPlayerPrefs::GetInt(languageKey, -1) < 0)
        CustomPlayerPrefs::SetInt(languageKey, static_cast<int32_t>(DeviceLanguage()));
    return static_cast<SystemLanguage>(CustomPlayerPrefs::GetInt(languageKey));
}

void StatisticsManager::SetCurrentLanguage(SystemLanguage language)
{
    CustomPlayerPrefs::SetInt(languageKey, static_cast<int32_t>(language));
}

// ---- Modes ----

void StatisticsManager::SetMathesCount(int32_t count)
{
    CustomPlayerPrefs::SetInt("matches_count", count);
    CheckUnlockGameModes();
}

GameType StatisticsManager::UnlockedGameTypes() const
{
    const GameType atFirst = GameManager::Instance()->DefaultUnlockedGameType();
    return static_cast<GameType>(CustomPlayerPrefs::GetInt(unlockedKey, static_cast<int32_t>(atFirst)));
}

void StatisticsManager::CheckUnlockGameModes()
{
    for (const GameType mode :
         {GameType::VSHuman, GameType::BirdsHunt, GameType::AppleShoot, GameType::Tournament, GameType::Multiplayer})
        CheckUnlockMode(mode);
}

static int32_t UnlockBorder(GameType mode)
{
    const GameManager* game = GameManager::Instance();
    switch (mode)
    {
    case GameType::VSHuman: return game->VSHumanUnlockBorder();
    case GameType::BirdsHunt: return game->BirdsHuntUnlockBorder();
    case GameType::AppleShoot: return game->AppleShootUnlockBorder();
    case GameType::Tournament: return game->TournamentUnlockBorder();
    case GameType::Multiplayer: return game->MultiplayerUnlockBorder();
    default: return 0;
    }
}

void StatisticsManager::CheckUnlockMode(GameType mode)
{
    const auto unlocked = static_cast<int32_t>(UnlockedGameTypes());
    if (unlocked & static_cast<int32_t>(mode))
        return;
    const int32_t progress = mode == GameType::Tournament ? WinsCount() + MatchesCountVSHuman()
                                                          : MathesCount() - LosesCount() - MatchesCountVSHuman();
    if (progress >= UnlockBorder(mode))
        CustomPlayerPrefs::SetInt(unlockedKey, unlocked | static_cast<int32_t>(mode));
}

// ---- Days, languages and opponents ----

int32_t StatisticsManager::DaysSinceLastFirstWin() const
{
    constexpr int64_t day = 864'000'000'000; // ticks
    const int64_t now = Clock::NowLocal();
    return static_cast<int32_t>((now - CustomPlayerPrefs::GetDateTime(lastFirstWinKey, now - 2 * day)) / day);
}

void StatisticsManager::SetLastFirstDailyWin(int64_t localTicks)
{
    CustomPlayerPrefs::SetDateTime(lastFirstWinKey, localTicks);
}

std::vector<CharacterNameType> StatisticsManager::DefeatedCharacters() const
{
    const std::string stored = CustomPlayerPrefs::GetString(defeatedKey);
    return JsonConvert::DeserializeObject<std::vector<CharacterNameType>>(stored).value_or(
        std::vector<CharacterNameType>());
}

void StatisticsManager::SetDefeatedCharacters(const std::vector<CharacterNameType>& characters)
{
    CustomPlayerPrefs::SetString(defeatedKey, Json::Serialize(characters));
}

void StatisticsManager::SetScore(int32_t value)
{
    score = value;
    OnScoreChanged(score);
}
