#include "Careers.h"

#include "CareerPlayer.h"
#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "ProcessPool.h"
#include "core/DateTime.h"
#include "core/GameType.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "fighters/Character.h"
#include "session/StartGame.h"

#include <algorithm>
#include <array>
#include <cstdio>

constexpr int matchCount = 30; // of each player; the game makes the first few easier
using Wins = std::array<bool, matchCount>;

bool WinsDuel(CharacterNameType player, CharacterNameType opponent, GameType mode, uint64_t seed,
              const PlayerSkill& skill)
{
    constexpr float longestMatch = 600; // seconds
    Driver::AwaitScreen(); // the previous match ends only when its result has appeared
    StartDuel(player, opponent, mode);
    Driver::AwaitScreen();
    const bool hasEnded = DuelPlayer(seed, skill).Play(longestMatch);
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    return hasEnded && level && level->LostCharacter() == level->CharacterSecond();
}

static void PlayCareer(int number, const PlayerSkill& skill, Wins& wins)
{
    DriverCommands::Run("start seed " + std::to_string(number + 1));
    const std::vector<CharacterNameType> fighters = Character::NameTypes();
    Random chance(static_cast<uint64_t>(number));
    for (int match = 0; match < matchCount; match++)
    {
        const CharacterNameType player = chance.Pick(fighters), opponent = chance.Pick(fighters);
        wins[static_cast<size_t>(match)] =
            WinsDuel(player, opponent, GameType::VSComputer, static_cast<uint64_t>(number * matchCount + match), skill);
    }
    Driver::Stop();
}

void PlayCareers(int players)
{
    constexpr int skillCount = std::size(playerSkills);
    const std::span played = SharedMemory<Wins>(static_cast<size_t>(players * skillCount));
    OnAllCores(players * skillCount, [played](int number) {
        PlayCareer(number, playerSkills[number % skillCount], played[static_cast<size_t>(number)]);
    });

    std::printf("won matches              1-10   11-20   21-30\n");
    for (int skill = 0; skill < skillCount; skill++)
    {
        std::printf("%-20s", std::string(playerSkills[skill].name).c_str());
        for (int ten = 0; ten < matchCount / 10; ten++)
        {
            int won = 0;
            for (int player = 0; player < players; player++)
                for (int match = 0; match < 10; match++)
                    won +=
                        played[static_cast<size_t>(player * skillCount + skill)][static_cast<size_t>(ten * 10 + match)];
            std::printf("%6.0f %%", 10.0 * won / players);
        }
        std::printf("\n");
    }
}

// ---- Simulated careers ----

constexpr int32_t marks[] = {1, 7, 30, 60}; // days

struct Life
{
    int32_t fighters[std::size(marks)]; // owned on the days in `marks`; an upgrade counts as a fighter
    int32_t lastDay;                    // when the last fighter came; 200: not all have come
    int32_t firstFighter;               // seconds played until the first new fighter
    int32_t longestWait;                // longest time without anything new in the first hour of play, seconds
    int32_t novelties;                  // number of new things in that hour
};

static void Live(const PlayerHabits& habits, int number, Life& life)
{
    constexpr int32_t longest = 200; // days
    DriverCommands::Run("start seed " + std::to_string(number + 1));
    Clock::SetNow(DateTime::FromIso("2027-01-01T09:00:00")->localTicks);
    DriverCommands::Run("run 1");

    const int32_t atFirst = CareerPlayer::FighterCount();
    CareerPlayer player(habits, static_cast<uint64_t>(number));
    player.Live(longest);

    constexpr double day = 24 * 3600, hour = 3600; // seconds
    std::fill(std::begin(life.fighters), std::end(life.fighters), atFirst);
    for (const CareerPlayer::News& news : player.AllNews())
    {
        life.novelties += news.played <= hour;
        if (news.kind != Novelty::Fighter)
            continue;
        if (life.firstFighter == 0)
            life.firstFighter = static_cast<int32_t>(news.played);
        for (size_t mark = 0; mark < std::size(marks); mark++)
            life.fighters[mark] += news.lived < marks[mark] * day;
        life.lastDay = static_cast<int32_t>(news.lived / day) + 1;
    }
    if (CareerPlayer::FighterCount() < CareerPlayer::FightersInAll())
        life.lastDay = longest;
    life.longestWait = player.LongestWait();
    Driver::Stop();
}

static int32_t Median(std::span<const Life> lives, auto valueOf)
{
    std::vector<int32_t> values;
    for (const Life& life : lives)
        values.push_back(valueOf(life));
    std::nth_element(values.begin(), values.begin() + static_cast<ptrdiff_t>(values.size() / 2), values.end());
    return values[values.size() / 2];
}

bool CheckCareers(int players)
{
    constexpr int32_t longestWait = 8 * 60, longestToFirstFighter = 10 * 60; // seconds played
    constexpr int32_t longestGame = 150;                                    // days until the last fighter
    constexpr auto kinds = static_cast<int>(std::size(careers));
    const std::span lives = SharedMemory<Life>(static_cast<size_t>(players * kinds));
    OnAllCores(players * kinds, [players, lives](int number) {
        Live(careers[number / players], number % players, lives[static_cast<size_t>(number)]);
    });

    std::printf("fighters on          day 1  day 7 day 30 day 60  all on   first hour: new things, longest wait, first "
                "fighter\n");
    bool isGood = true;
    for (int kind = 0; kind < kinds; kind++)
    {
        const auto own = lives.subspan(static_cast<size_t>(kind * players), static_cast<size_t>(players));
        std::printf("%-18s", std::string(careers[kind].name).c_str());
        for (size_t mark = 0; mark < std::size(marks); mark++)
            std::printf("%7d", Median(own, [mark](const Life& life) { return life.fighters[mark]; }));
        const int32_t wait = Median(own, [](const Life& life) { return life.longestWait; });
        const int32_t first = Median(own, [](const Life& life) { return life.firstFighter; });
        const int32_t last = Median(own, [](const Life& life) { return life.lastDay; });
        std::printf("%8d%24d%9.1f min%9.1f min\n", last, Median(own, [](const Life& life) { return life.novelties; }),
                    wait / 60.0, first / 60.0);
        isGood &= wait <= longestWait && first <= longestToFirstFighter && last <= longestGame;
    }
    return isGood;
}
