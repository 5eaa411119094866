#pragma once

#include "engine/Random.h"

#include <cstdint>
#include <string_view>
#include <vector>

enum class TournamentDifficultType : int32_t;
class ShopItemCharacter;

// How much somebody plays and how well. Of duels and videos it is the share won, and the share of those offered that
// are watched.
struct PlayerHabits
{
    std::string_view name;
    int32_t sessionsInDay;
    float minutes; // of each session
    float firstWins, laterWins; // the second after a hundred duels
    float videos;
};

constexpr PlayerHabits careers[] = {{"newcomer", 1, 60, 0.5f, 0.7f, 0},
                                    {"casual", 3, 10, 0.5f, 0.7f, 0.2f},
                                    {"keen", 4, 30, 0.55f, 0.78f, 0.2f},
                                    {"no-videos", 3, 10, 0.5f, 0.7f, 0},
                                    {"loses-a-lot", 3, 10, 0.3f, 0.45f, 0}};

// What a player meets for the first time.
enum class Novelty
{
    Fighter, // or a new look of one
    Chest,
    Gift,
    Mode,
    Tournament,
    Achievement
};

// Lives with the game for months: matches are decided by chance, but all that follows from them is the game's own.
// Nothing is shown, and time passes by setting the clock.
class CareerPlayer
{
public:
    struct News
    {
        Novelty kind;
        double played, lived; // seconds since the first day began: in the game, and by the clock
    };

    CareerPlayer(const PlayerHabits& habits, uint64_t seed) : habits(habits), chance(seed) {}

    void Live(int32_t days); // or until there is nobody left to win
    const std::vector<News>& AllNews() const { return news; }
    int32_t LongestWait() const; // seconds played in the first hour without anything new

    static int32_t FighterCount(); // the player's, with all their looks
    static int32_t FightersInAll();

private:
    void Spend(float seconds);
    void ComeBackAt(double lived);
    void LookForNews();
    bool Watch(); // a video, if the player feels like it

    void VisitMenu();
    void TakeGift();
    void TakeFreeChest();
    void OpenChest();
    void AskFriends();
    void Buy();

    void PlayMatch();
    bool PlayDuel(float bonus, float length);
    void PlayTournament();
    bool IsRevived(); // in a tournament's duel, for a video or gems
    void ShootTargets(bool areBirds);
    void EndMatch();

    float Skill() const;

    const PlayerHabits& habits;
    Random chance;
    double played = 0, lived = 0;
    int64_t start = 0; // ticks
    double nextBankVisit = 0;
    std::vector<News> news;
    struct
    {
        int32_t fighters, chests, gifts, modes, tournaments, achievements;
    } known{};
};
