#include "Hunts.h"

#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "Leftovers.h"
#include "MatchWatch.h"
#include "ProcessPool.h"
#include "core/GameType.h"
#include "duel/LevelsManager.h"
#include "engine/Log.h"
#include "fighters/Character.h"
#include "progression/StatisticsManager.h"
#include "session/StartGame.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

struct Hunt
{
    bool isOver, isHunterLost;
    int32_t score, throws, errorLines;
    int leftObjects; // objects added during the round that still exist at its end
    char firstError[200];
};

static constexpr GameType modes[] = {GameType::AppleShoot, GameType::BirdsHunt};
static constexpr int modeCount = std::size(modes);
static constexpr int mostLeftObjects = 100; // this many may stick in the ground or lie about

static void PlayHunt(int number, GameType mode, const PlayerSkill& skill, Hunt& hunt)
{
    constexpr float longestHunt = 3600; // seconds
    Log::SetListener([&hunt](LogLevel level, std::string_view line) {
        if (level == LogLevel::Error && hunt.errorLines++ == 0)
            line.copy(hunt.firstError, sizeof hunt.firstError - 1);
    });
    const auto seed = static_cast<uint64_t>(number) + 1;
    DriverCommands::Run("start seed " + std::to_string(seed));
    const std::vector<CharacterNameType> fighters = Character::NameTypes();
    StartDuel(fighters[seed % fighters.size()], fighters.front(), mode);
    DuelPlayer::AwaitTurn(longestHunt);
    const auto* watch = SceneObject::Create("MatchWatch")->Add<MatchWatch>();
    const Transform* match = LevelsManager::Instance()->GetTransform();
    const int objects = TreeSize(match);
    hunt.isOver = DuelPlayer(seed, skill).Play(longestHunt);
    hunt.leftObjects = TreeSize(match) - objects;
    hunt.score = StatisticsManager::Instance()->Score();
    hunt.throws = watch->Turns();
    hunt.isHunterLost = watch->IsBodyLost();
    Driver::Stop();
}

static std::string FaultOf(const Hunt& hunt)
{
    return hunt.errorLines > 0                  ? hunt.firstError
           : !hunt.isOver                       ? "crashed or hung"
           : hunt.isHunterLost                  ? "the hunter is lost"
           : hunt.leftObjects > mostLeftObjects ? std::to_string(hunt.leftObjects) + " objects left behind"
                                                : "";
}

// Prints the median score and the hits per throw.
static void Report(std::span<const Hunt> hunts, int skill, int skillCount, int mode)
{
    std::vector<int32_t> scores;
    double hits = 0, throws = 0;
    for (size_t i = static_cast<size_t>(skill * modeCount + mode); i < hunts.size();
         i += static_cast<size_t>(skillCount * modeCount))
    {
        scores.push_back(hunts[i].score);
        hits += hunts[i].score;
        throws += hunts[i].throws;
    }
    const auto middle = scores.begin() + static_cast<std::ptrdiff_t>(scores.size() / 2);
    std::nth_element(scores.begin(), middle, scores.end());
    std::printf("%8d%8.0f %%", *middle, 100 * hits / std::max(throws, 1.0));
}

static bool PlayBoth(int players, std::span<const PlayerSkill> skills, int firstPlayer)
{
    const auto skillCount = static_cast<int>(skills.size());
    const int count = players * skillCount * modeCount;
    const std::span hunts = SharedMemory<Hunt>(static_cast<size_t>(count));
    OnAllCores(count, [=](int number) {
        PlayHunt(firstPlayer + number / (skillCount * modeCount), modes[number % modeCount],
                 skills[static_cast<size_t>(number / modeCount % skillCount)], hunts[static_cast<size_t>(number)]);
    });

    std::printf("median score          apples     hit   birds     hit\n");
    for (int skill = 0; skill < skillCount; skill++)
    {
        std::printf("%-20s", std::string(skills[static_cast<size_t>(skill)].name).c_str());
        for (int mode = 0; mode < modeCount; mode++)
            Report(hunts, skill, skillCount, mode);
        std::printf("\n");
    }

    bool isGood = true;
    for (const Hunt& hunt : hunts)
        if (const std::string fault = FaultOf(hunt); !fault.empty())
        {
            const auto number = static_cast<int>(&hunt - hunts.data());
            std::printf("%s, %s with seed %d: %s\n", number % modeCount == 0 ? "apples" : "birds",
                        std::string(skills[static_cast<size_t>(number / modeCount % skillCount)].name).c_str(),
                        firstPlayer + number / (skillCount * modeCount) + 1, fault.c_str());
            isGood = false;
        }
    return isGood;
}

bool PlayHunts(int players) { return PlayBoth(players, playerSkills, 0); }

bool PlayRounds(int players, int series)
{
    constexpr int playersInSeries = 100000; // at most
    return PlayBoth(players, std::span(playerSkills).subspan(1, 2), (series - 1) * playersInSeries);
}
