#include "Hunts.h"

#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "MatchWatch.h"
#include "ProcessPool.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "fighters/Character.h"
#include "progression/StatisticsManager.h"
#include "session/StartGame.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

struct Hunt
{
    bool isOver;
    int32_t score, throws, errorLines;
    double length; // seconds
    char firstError[200];
};

static constexpr GameType modes[] = {GameType::AppleShoot, GameType::BirdsHunt};

static void PlayHunt(int number, GameType mode, const PlayerSkill& skill, Hunt& hunt)
{
    constexpr float longestHunt = 1800; // seconds
    Log::SetListener([&hunt](LogLevel level, std::string_view line) {
        if (level == LogLevel::Error && hunt.errorLines++ == 0)
            line.copy(hunt.firstError, sizeof hunt.firstError - 1);
    });
    const auto seed = static_cast<uint64_t>(number) + 1;
    DriverCommands::Run("start seed " + std::to_string(seed));
    const std::vector<CharacterNameType> fighters = Character::NameTypes();
    StartDuel(fighters[seed % fighters.size()], fighters.front(), mode);
    Driver::AwaitScreen();
    const double begun = Clock::Time();
    const auto* watch = SceneObject::Create("MatchWatch")->Add<MatchWatch>();
    hunt.isOver = DuelPlayer(seed, skill).Play(longestHunt);
    hunt.length = Clock::Time() - begun;
    hunt.throws = watch->Turns();
    hunt.score = StatisticsManager::Instance()->Score();
    Driver::Stop();
}

bool PlayHunts(int players)
{
    constexpr int skillCount = std::size(playerSkills), modeCount = std::size(modes);
    const int count = players * skillCount * modeCount;
    const std::span hunts = SharedMemory<Hunt>(static_cast<size_t>(count));
    OnAllCores(count, [hunts](int number) {
        Log::SetQuiet(true);
        PlayHunt(number / (skillCount * modeCount), modes[number % modeCount],
                 playerSkills[number / modeCount % skillCount], hunts[static_cast<size_t>(number)]);
    });

    std::printf("median score        apples   birds\n");
    for (int skill = 0; skill < skillCount; skill++)
    {
        std::printf("%-20s", std::string(playerSkills[skill].name).c_str());
        for (int mode = 0; mode < modeCount; mode++)
        {
            std::vector<int32_t> scores;
            for (int player = 0; player < players; player++)
                scores.push_back(hunts[static_cast<size_t>((player * skillCount + skill) * modeCount + mode)].score);
            int all=0,th=0; for (int player = 0; player < players; player++){auto&h=hunts[static_cast<size_t>((player * skillCount + skill) * modeCount + mode)];all+=h.score;th+=h.throws;} double len = 0; for (int player = 0; player < players; player++) len += hunts[static_cast<size_t>((player * skillCount + skill) * modeCount + mode)].length; std::printf("[p %.2f  n %.1f  %.0f s] ", double(all)/th, double(th)/players, len/players);
            std::nth_element(scores.begin(), scores.begin() + players / 2, scores.end());
            std::printf("%6d  ", scores[static_cast<size_t>(players / 2)]);
        }
        std::printf("\n");
    }

    bool isGood = true;
    for (const Hunt& hunt : hunts)
        if (!hunt.isOver || hunt.errorLines > 0)
        {
            const auto number = &hunt - hunts.data();
            std::printf("%s with seed %ld: %s\n", number % modeCount == 0 ? "apples" : "birds",
                        static_cast<long>(number / (skillCount * modeCount)) + 1,
                        hunt.errorLines > 0 ? hunt.firstError : "crashed or hung");
            isGood = false;
        }
    return isGood;
}
