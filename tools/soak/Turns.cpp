#include "Turns.h"

#include "Driver.h"
#include "DriverCommands.h"
#include "MatchWatch.h"
#include "ProcessPool.h"
#include "engine/SceneObject.h"
#include "fighters/Character.h"

#include <cstdio>
#include <cstring>
#include <map>
#include <string>
#include <unistd.h>
#include <vector>

constexpr unsigned longestComputing = 300; // seconds of real time; then the process is ended

struct TurnsOfMatch
{
    bool isOver; // otherwise its process has died, or the match has no end
    int32_t turns;
    SlowTurn longest, stillest;
    uint64_t hash;
};

// The driver's commands for match `number`. They play it the same way each time.
static std::vector<std::string> CommandsOf(int number)
{
    constexpr const char* modes[] = {"computer", "human", "tournament", "apples", "birds"};
    constexpr int framesPerSecond[] = {50, 60, 23};
    static const std::vector<CharacterNameType> fighters = Character::NameTypes();
    const auto count = static_cast<int>(fighters.size());
    const auto fighterAt = [count](int index) {
        return std::to_string(static_cast<int>(fighters[static_cast<size_t>(index % count)]));
    };
    const int opponent = number + 1 + number / count % (count - 1); // never the same fighter
    return {"start seed " + std::to_string(number + 1) + " fps " + std::to_string(framesPerSecond[number / 5 % 3]),
            "duel " + fighterAt(number) + " " + fighterAt(opponent) + " " + modes[number % 5], "play within 3600"};
}

static void Play(int number, TurnsOfMatch& match)
{
    alarm(longestComputing);
    const std::vector<std::string> commands = CommandsOf(number);
    DriverCommands::Run(commands[0]);
    DriverCommands::Run(commands[1]);
    const auto* watch = SceneObject::Create("MatchWatch")->Add<MatchWatch>();
    try
    {
        DriverCommands::Run(commands[2]);
        match.isOver = true;
    }
    catch (const DriverError&) // the match didn't end in time
    {
    }
    match.hash = DriverCommands::Hash();
    match.turns = watch->Turns();
    match.longest = watch->LongestTurn();
    match.stillest = watch->StillestTurn();
    Driver::Stop();
}

// Prints how many matches had a turn over the limit, and for each weapon the commands that repeat its worst match. True
// if no turn was over the limit.
static bool Report(const char* what, std::span<const TurnsOfMatch> matches, SlowTurn TurnsOfMatch::* turn, float limit,
                   int first)
{
    std::map<std::string, std::pair<int, const TurnsOfMatch*>> faults;
    int count = 0;
    for (const TurnsOfMatch& match : matches)
        if ((match.*turn).seconds > limit)
        {
            auto& [times, worst] = faults[(match.*turn).weapon];
            worst = times++ > 0 && (worst->*turn).seconds > (match.*turn).seconds ? worst : &match;
            count++;
        }
    std::printf("%-32s%d\n", what, count);
    for (const auto& [weapon, fault] : faults)
    {
        const auto& [times, worst] = fault;
        std::printf("    %d x %s, up to %.1f s: after %.0f s of", times, weapon.c_str(),
                    static_cast<double>((worst->*turn).seconds), (worst->*turn).matchTime);
        for (const std::string& command : CommandsOf(first + static_cast<int>(worst - matches.data())))
            std::printf("; %s", command.c_str());
        std::printf("\n");
    }
    return count == 0;
}

bool CheckTurns(int count, int series)
{
    constexpr int matchesInSeries = 100000; // at most
    // Seconds. The game ends a turn 15 s after the throw and then waits a moment.
    constexpr float longestTurn = 18, longestRest = 3;
    if (Character::NameTypes().size() < 2)
        return false; // the missing assets are already logged

    const int first = (series - 1) * matchesInSeries;
    const std::span matches = SharedMemory<TurnsOfMatch>(static_cast<size_t>(count));
    OnAllCores(count, [=](int number) { Play(first + number, matches[static_cast<size_t>(number)]); });

    int64_t turns = 0;
    int unfinished = 0;
    uint64_t hash = 0;
    for (const TurnsOfMatch& match : matches)
    {
        turns += match.turns;
        hash = hash * 31 + match.hash;
        if (match.isOver || unfinished++ > 0)
            continue;
        std::printf("crashed, hung or without an end:");
        for (const std::string& command : CommandsOf(first + static_cast<int>(&match - matches.data())))
            std::printf(" %s;", command.c_str());
        std::printf("\n");
    }
    std::printf("turns                           %ld\n", static_cast<long>(turns));
    std::printf("matches without an end          %d\n", unfinished);
    const bool isInTime = Report("turns beyond their limit", matches, &TurnsOfMatch::longest, longestTurn, first);
    const bool isAlive = Report("turns in which nothing moved", matches, &TurnsOfMatch::stillest, longestRest, first);
    std::printf("hash                            %016lx\n", static_cast<unsigned long>(hash));
    return unfinished == 0 && isInTime && isAlive;
}
