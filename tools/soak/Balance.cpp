#include "Balance.h"

#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "ProcessPool.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Log.h"
#include "engine/Table.h"
#include "fighters/Character.h"
#include "session/ObjectsSpawner.h"
#include "session/StartGame.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>
#include <cstdio>

struct Match
{
    WeaponType weapons[2]; // of the left and the right fighter
    int32_t winner;        // 0 or 1; another number if nobody has won
};

static std::vector<WeaponType> Weapons()
{
    std::vector<WeaponType> weapons;
    for (const auto& [name, number] : EnumInfoOf(static_cast<WeaponType*>(nullptr)).values)
        if (number != 0)
            weapons.push_back(static_cast<WeaponType>(number));
    return weapons;
}

// In every round each weapon plays once, on either side in turn.
static std::vector<Match> Draw(int duels)
{
    Random chance(1);
    std::vector<WeaponType> weapons = Weapons();
    std::vector<Match> matches;
    for (int round = 0; round < duels; round++)
    {
        for (size_t i = weapons.size(); i > 1; i--)
            std::swap(weapons[i - 1], weapons[static_cast<size_t>(chance.Int(0, static_cast<int32_t>(i)))]);
        for (size_t i = 0; i + 1 < weapons.size(); i += 2)
            matches.push_back({{weapons[i], weapons[i + 1]}, -1});
    }
    return matches;
}

static void Arm(Character* fighter, WeaponType weapon)
{
    const std::string row = "{\"availableWeapons\": [\"" + std::string(EnumName(weapon)) + "\"]}";
    TableReader::ReadText(row, Reflected(*fighter), "the balance check");
    LevelsManager::Instance()->ObjectsSpawner()->GetWeapon(weapon);
}

static void Play(Match& match, int number)
{
    constexpr float longestMatch = 600; // seconds
    DriverCommands::Run("start seed " + std::to_string(number + 1));
    StartDuel(CharacterNameType::Pilot, CharacterNameType::Pilot, GameType::VSHuman);
    Driver::AwaitScreen();
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    Arm(level->CharacterFirst(), match.weapons[0]);
    Arm(level->CharacterSecond(), match.weapons[1]);

    Character* loser = nullptr;
    if (DuelPlayer(static_cast<uint64_t>(number)).Play(longestMatch) && level->LostCharacter())
        loser = level->LostCharacter();
    match.winner = !loser ? -1 : loser == level->CharacterFirst() ? 1 : 0;
    Driver::Stop();
}

bool CheckBalance(int duels)
{
    constexpr double leastShare = 40, greatestShare = 60; // percent
    const std::vector<Match> drawn = Draw(duels);
    const std::span<Match> matches = SharedMemory<Match>(drawn.size());
    std::copy(drawn.begin(), drawn.end(), matches.begin());
    OnAllCores(static_cast<int>(matches.size()), [matches](int number) {
        Log::SetQuiet(true);
        Play(matches[static_cast<size_t>(number)], number);
    });

    bool isBalanced = true;
    int firstWins = 0;
    for (const WeaponType weapon : Weapons())
    {
        int won = 0, played = 0;
        for (const Match& match : matches)
            for (int side = 0; side < 2; side++)
                if (match.weapons[side] == weapon && match.winner >= 0)
                {
                    played++;
                    won += match.winner == side;
                }
        const double share = 100.0 * won / std::max(played, 1);
        const bool isFair = share >= leastShare && share <= greatestShare;
        isBalanced = isBalanced && isFair;
        std::printf("%-20s%3.0f %% of %d%s\n", std::string(EnumName(weapon)).c_str(), share, played,
                    isFair ? "" : "  unfair");
    }
    for (const Match& match : matches)
        firstWins += match.winner == 0;
    std::printf("the first thrower wins %.0f %%\n", 100.0 * firstWins / static_cast<double>(matches.size()));
    return isBalanced;
}
