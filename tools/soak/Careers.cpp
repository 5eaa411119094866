#include "Careers.h"

#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "ProcessPool.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Log.h"
#include "fighters/Character.h"
#include "session/StartGame.h"

#include <array>
#include <cstdio>

constexpr int matchCount = 30; // of each player: ten with help, then on his own
using Wins = std::array<bool, matchCount>;

static void PlayCareer(int number, const PlayerSkill& skill, Wins& wins)
{
    constexpr float longestMatch = 600; // seconds
    DriverCommands::Run("start seed " + std::to_string(number + 1));
    const std::vector<CharacterNameType> fighters = Character::NameTypes();
    Random chance(static_cast<uint64_t>(number));
    for (int match = 0; match < matchCount; match++)
    {
        const CharacterNameType player = chance.Pick(fighters), opponent = chance.Pick(fighters);
        StartDuel(player, opponent, GameType::VSComputer);
        Driver::AwaitScreen();
        const bool hasEnded = DuelPlayer(static_cast<uint64_t>(number * matchCount + match), skill).Play(longestMatch);
        const Level* level = LevelsManager::Instance()->CurrentLevel();
        wins[static_cast<size_t>(match)] = hasEnded && level && level->LostCharacter() == level->CharacterSecond();
        Driver::Run(0.5f); // the result has been seen
    }
    Driver::Stop();
}

void PlayCareers(int players)
{
    constexpr int skillCount = std::size(playerSkills);
    const std::span careers = SharedMemory<Wins>(static_cast<size_t>(players * skillCount));
    OnAllCores(players * skillCount, [careers](int number) {
        Log::SetQuiet(true);
        PlayCareer(number, playerSkills[number % skillCount], careers[static_cast<size_t>(number)]);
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
                    won += careers[static_cast<size_t>(player * skillCount + skill)]
                                  [static_cast<size_t>(ten * 10 + match)];
            std::printf("%6.0f %%", 10.0 * won / players);
        }
        std::printf("\n");
    }
}
