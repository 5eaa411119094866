#include "Ladders.h"

#include "Careers.h"
#include "Driver.h"
#include "DriverCommands.h"
#include "ProcessPool.h"
#include "core/GameType.h"
#include "fighters/Character.h"
#include "progression/StatisticsManager.h"
#include "progression/TournamentManager.h"

#include <array>
#include <cstdio>

using enum TournamentDifficultType;

constexpr TournamentDifficultType difficulties[] = {Easy, Medium, Hard};
constexpr size_t longestLadder = 5;
using Ladders = std::array<std::array<bool, longestLadder>, std::size(difficulties)>; // which duels were won

// Plays every duel of one tournament of each difficulty, also after a defeat. The player already has some wins, since
// tournaments are locked for newcomers.
static void Climb(int number, const PlayerSkill& skill, Ladders& won)
{
    constexpr int32_t formerWins = 50;
    DriverCommands::Run("start seed " + std::to_string(number + 1));
    StatisticsManager::Instance()->SetWinsCount(formerWins);
    TournamentManager* tournament = TournamentManager::Instance();
    const std::vector<CharacterNameType> fighters = Character::NameTypes();
    Random chance(static_cast<uint64_t>(number));
    for (size_t ladder = 0; ladder < std::size(difficulties); ladder++)
    {
        const CharacterNameType player = chance.Pick(fighters);
        tournament->GenerateTournament(difficulties[ladder], player);
        for (size_t step = 0; step < tournament->Enemies().size(); step++)
        {
            won[ladder][step] = WinsDuel(player, tournament->EnemyCharacter(), GameType::Tournament,
                                         static_cast<uint64_t>(number) * 100 + step, skill);
            if (!won[ladder][step])
            {
                tournament->KeepTournament();
                tournament->EndTournamentLevel(true);
            }
            Driver::Run(0.5f); // shows the result for a moment
        }
    }
    Driver::Stop();
}

void PlayLadders(int players)
{
    constexpr int skillCount = std::size(playerSkills);
    const std::span ladders = SharedMemory<Ladders>(static_cast<size_t>(players * skillCount));
    OnAllCores(players * skillCount, [ladders](int number) {
        Climb(number, playerSkills[number % skillCount], ladders[static_cast<size_t>(number)]);
    });

    std::printf("won duels, percent       easy: 1   2   3   medium: 1   2   3   4     hard: 1   2   3   4   5\n");
    constexpr int lengths[] = {3, 4, 5}, indents[] = {12, 10, 10};
    for (int skill = 0; skill < skillCount; skill++)
    {
        std::printf("%-20s", std::string(playerSkills[skill].name).c_str());
        for (size_t ladder = 0; ladder < std::size(difficulties); ladder++)
            for (int step = 0; step < lengths[ladder]; step++)
            {
                int won = 0;
                for (int player = 0; player < players; player++)
                    won += ladders[static_cast<size_t>(player * skillCount + skill)][ladder][static_cast<size_t>(step)];
                std::printf("%*.0f", step == 0 ? indents[ladder] : 4, 100.0 * won / players);
            }
        std::printf("\n");
    }
}
