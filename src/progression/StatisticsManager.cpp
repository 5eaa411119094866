#include "progression/StatisticsManager.h"

#include "engine/Clock.h"

#include <nlohmann/json.hpp>

static const std::string lastFirstWinKey = "last_first_daily_win_date", defeatedKey = "defeated_characters_list";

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
    std::vector<CharacterNameType> defeated;
    const auto stored = nlohmann::json::parse(CustomPlayerPrefs::GetString(defeatedKey), nullptr, false);
    if (stored.is_array())
        for (const auto& number : stored)
            if (number.is_number_integer())
                defeated.push_back(static_cast<CharacterNameType>(number.get<int32_t>()));
    return defeated;
}

void StatisticsManager::SetDefeatedCharacters(const std::vector<CharacterNameType>& characters)
{
    auto numbers = nlohmann::json::array();
    for (const CharacterNameType character : characters)
        numbers.push_back(static_cast<int32_t>(character));
    CustomPlayerPrefs::SetString(defeatedKey, numbers.dump());
}

void StatisticsManager::SetScore(int32_t value)
{
    score = value;
    OnScoreChanged(score);
}
