#include "CareerPlayer.h"
#include "Driver.h"
#include "DriverCommands.h"
#include "core/CharacterNameType.h"
#include "core/DateTime.h"
#include "core/GameType.h"
#include "engine/Clock.h"
#include "engine/Scene.h"
#include "progression/ShopItemCharacter.h"
#include "progression/ShopManager.h"
#include "progression/StatisticsManager.h"
#include "progression/TournamentManager.h"
#include "session/GameManager.h"
#include "ui/GUIScreenManager.h"

#include <algorithm>

// Commands that show and change a player's progress, or simulate months of it.

static std::string Progress(DriverArguments&)
{
    const StatisticsManager& statistics = *StatisticsManager::Instance();
    std::string modes;
    for (const auto& [name, bit] : EnumInfoOf(static_cast<GameType*>(nullptr)).values)
        if (statistics.IsUnlockedMode(static_cast<GameType>(bit)))
            modes += " " + std::string(name);
    return std::to_string(statistics.Coins()) + " coins, " + std::to_string(statistics.Gems()) + " gems, " +
           std::to_string(CareerPlayer::FighterCount()) + " of " + std::to_string(CareerPlayer::FightersInAll()) +
           " fighters, " + std::to_string(statistics.WinsCount()) + " duels won of " +
           std::to_string(statistics.WinsCount() + statistics.LosesCount()) + ", " +
           std::to_string(statistics.MathesCount()) + " matches, " + std::to_string(statistics.OpenedChestsCount()) +
           " chests, " + std::to_string(statistics.GiftsOpened()) + " gifts; plays" + modes;
}

static std::string LiveCareer(DriverArguments& arguments)
{
    constexpr float screenChange = 1; // seconds
    const int64_t days = arguments.Whole("DAYS");
    const std::string name = arguments.Text("PLAYER");
    const auto habits = std::find_if(std::begin(careers), std::end(careers),
                                     [&name](const PlayerHabits& other) { return other.name == name; });
    if (habits == std::end(careers))
        throw DriverError("nobody plays like " + name);

    GUIScreenManager::Instance()->HideCurrentScreen(true);
    Driver::Run(screenChange);
    CareerPlayer(*habits, 1).Live(static_cast<int32_t>(days));
    GameManager::Instance()->StartMenu();
    Driver::Run(screenChange);
    return Progress(arguments);
}

static std::string SetDate(DriverArguments& arguments)
{
    const std::string text = arguments.Text("TEXT");
    const auto date = DateTime::FromIso(text.find('T') == text.npos ? text + "T12:00:00" : text);
    if (!date)
        throw DriverError("TEXT must be like 2027-01-15 or 2027-01-15T18:30:00, not " + text);
    Scene::CallApplicationPause(true); // players change their clock while the game is in the background
    Clock::SetNow(date->localTicks);
    Scene::CallApplicationPause(false);
    return DateTime{Clock::NowLocal()}.ToIso();
}

static std::string Give(DriverArguments& arguments)
{
    const std::string what = arguments.Text("WHAT");
    const int64_t count = arguments.AreOver() ? 1000 : arguments.Whole("NUMBER");
    StatisticsManager* statistics = StatisticsManager::Instance();
    if (what == "coins")
        statistics->AddCoins(static_cast<int32_t>(count), false);
    else if (what == "gems")
        statistics->AddGems(static_cast<int32_t>(count));
    else
    {
        const auto name = EnumFromName<CharacterNameType>(what);
        const auto items = ShopManager::Instance()->CharactersOf({name.value_or(CharacterNameType::None)});
        if (items.empty())
            throw DriverError("WHAT must be coins, gems or a fighter's name, not " + what);
        items.front()->OpenCharacter(true, true, true);
    }
    return Progress(arguments);
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"career", "DAYS PLAYER",
                           "lives so many days as a newcomer, casual, keen, no-videos or loses-a-lot", LiveCareer}),
    DriverCommands::Adder({"date", "TEXT", "sets the player's clock: 2027-01-15 or 2027-01-15T18:30:00", SetDate}),
    DriverCommands::Adder({"give", "coins|gems|FIGHTER [NUMBER]", "1000 of them, or so many", Give}),
    DriverCommands::Adder({"progress", "", "sums up what the player has reached", Progress}),
};

static const DriverCommands::StateAdder state[] = {
    {"coins", [] { return StatisticsManager::Instance()->Coins(); }},
    {"gems", [] { return StatisticsManager::Instance()->Gems(); }},
    {"chests", [] { return StatisticsManager::Instance()->OpenedChestsCount(); }},
    // Fighters whose chest the player has taken since the last daily reset.
    {"playedFor", [] { return StatisticsManager::Instance()->RoulettePlayedCharacters(); }},
    {"owned", CareerPlayer::FighterCount}, // number of fighters and upgrades
    // Opponents beaten in the current tournament.
    {"beaten", [] { return TournamentManager::Instance()->CurrentTournament().currentEnemyNumber; }},
};
