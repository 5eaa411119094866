#include "progression/StatisticsManager.h"

#include "core/Json.h"
#include "core/LocalisationManager.h"
#include "core/Managers.h"
#include "engine/Clock.h"

static const std::string lastFirstWinKey = "last_first_daily_win_date", defeatedKey = "defeated_characters_list",
                         languageKey = "language_type";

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
