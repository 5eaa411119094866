#pragma once

#include "engine/Random.h"

#include <cstdint>
#include <string_view>
#include <vector>

enum class TournamentDifficultType : int32_t;
class ShopItemCharacter;

// How much and how well somebody plays.
struct PlayerHabits
{
    std::string_view name;
    int32_t sessionsInDay;
    float minutes; // of each session
    float firstWins, laterWins; // shares of the duels won: at first, and after a hundred duels
    float videos; // share of the offered videos that are watched
};

constexpr PlayerHabits careers[] = {{"newcomer", 1, 60, 0.5f, 0.7f, 0},
                                    {"casual", 3, 10, 0.5f, 0.7f, 0.2f},
                                    {"keen", 4, 30, 0.55f, 0.78f, 0.2f},
                                    {"no-videos", 3, 10, 0.5f, 0.7f, 0},
                                    {"loses-a-lot", 3, 10, 0.3f, 0.45f, 0}};

// What counts as new for a player.
enum class Novelty
{
    Fighter, // or an upgrade of a fighter
    Chest,
    Gift,
    Mode,
    Tournament,
    Achievement
};

// Simulates months of play, without screens. Chance decides the matches, and the game's own code applies the results.
// To let time pass, the clock is set forward.
class CareerPlayer
{
public:
    struct News
    {
        Novelty kind;
        double played, lived; // played: seconds spent playing; lived: seconds since the first day began
    };

    CareerPlayer(const PlayerHabits& habits, uint64_t seed) : habits(habits), chance(seed) {}

    void Live(int32_t days); // ends earlier if the player has got all fighters and upgrades
    const std::vector<News>& AllNews() const { return news; }
    int32_t LongestWait() const; // longest time without anything new in the first hour of play, seconds

    static int32_t FighterCount(); // the player's fighters and their upgrades
    static int32_t FightersInAll();

private:
    void Spend(float seconds);
    void ComeBackAt(double lived);
    void LookForNews();
    bool Watch(); // watches a video, with the probability `videos`; returns whether that was rewarded

    void VisitMenu();
    void TakeGift();
    void TakeFreeChest();
    void OpenChest();
    void AskFriends();
    void Buy();

    void PlayMatch();
    bool PlayDuel(float bonus, float length);
    void PlayTournament();
    bool IsRevived(); // after a lost duel of a tournament, for a video or gems
    void ShootTargets(bool areBirds);
    void EndMatch();

    float Skill() const;

    const PlayerHabits& habits;
    Random chance;
    double played = 0, lived = 0;
    int64_t start = 0; // UTC in ticks, see Clock
    double nextBankVisit = 0;
    std::vector<News> news;
    struct
    {
        int32_t fighters, chests, gifts, modes, tournaments, achievements;
    } known{};
};
