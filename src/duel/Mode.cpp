#include "duel/Mode.h"

#include "core/CustomPlayerPrefs.h"
#include "core/GameType.h"
#include "progression/StatisticsManager.h"
#include "session/GameManager.h"

#include <map>

static std::map<GameType, Mode>& Modes()
{
    static std::map<GameType, Mode> modes;
    return modes;
}

Mode::Adder::Adder(GameType type, Mode mode) { Modes()[type] = std::move(mode); }

const Mode& Mode::Of(GameType type) { return Modes().at(type); }

const Mode& Mode::Current()
{
    const GameManager* game = GameManager::InstanceIfExist();
    return Of(game ? game->CurrentGameType() : GameType::None);
}

int32_t Mode::HighScore() const { return (StatisticsManager::Instance()->*highScore)(); }

bool Mode::IsRecord() const
{
    const int32_t score = StatisticsManager::Instance()->Score();
    return score > 0 && score >= HighScore();
}

void Mode::StoreRecord() const
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    if (statistics->Score() <= HighScore())
        return;
    (statistics->*setHighScore)(statistics->Score());
    CustomPlayerPrefs::SaveAfterFrame();
}

std::vector<GameType> Mode::Types()
{
    std::vector<GameType> types;
    for (const auto& [type, mode] : Modes())
        types.push_back(type);
    return types;
}
