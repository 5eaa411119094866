#pragma once

#include "engine/Maths.h"
#include "engine/Random.h"

#include <string_view>

class LevelBirdsHunt;

// How well somebody throws. Errors are spreads around the right aim; that of the power shrinks from throw to throw, as
// long as the opponent stays where it is.
struct PlayerSkill
{
    std::string_view name;
    float firstError; // share of the power
    float keptError;  // what is left of it after each throw
    float restError;  // share of the power, of every throw
    float angleError; // degrees
    float leadError;   // share of the way that a bird flies until the weapon gets there
    float birdAimTime; // seconds
};

constexpr PlayerSkill playerSkills[] = {{"clumsy", 0.45f, 0.7f, 0.1f, 5, 0.75f, 1.2f},
                                        {"newcomer", 0.3f, 0.5f, 0.08f, 4, 0.6f, 1},
                                        {"learner", 0.2f, 0.4f, 0.06f, 3, 0.35f, 0.8f},
                                        {"good", 0.12f, 0.3f, 0.04f, 2, 0.12f, 0.65f},
                                        {"expert", 0.06f, 0.2f, 0.02f, 1, 0.06f, 0.5f}};
constexpr PlayerSkill learner = playerSkills[2];

// Plays a match through touches, as well as its skill lets it. In a match of two players it plays both. It drags,
// lets go, and taps at what it has thrown.
class DuelPlayer
{
public:
    explicit DuelPlayer(uint64_t seed, const PlayerSkill& skill = learner, bool taps = true)
        : chance(seed), skill(skill), taps(taps)
    {
    }

    // Until the result shows; false if it hasn't within so many seconds.
    bool Play(float longest);
    void TakeTurn(); // once a throw is awaited

    // Lets the game run until a throw is asked for; false if the match ends before, or the time.
    static bool AwaitTurn(float longest);
    bool HasTapped() const { return hasTapped; } // at what it threw last
    // Degrees counter-clockwise from the right, and the share of full power.
    static void Throw(float angle, float power);
    static bool IsMatchOver();
    static void Tap(); // at the weapon in flight

    // Without touches: a throw that hits, up to the moment when it leaves the hand, and that moment.
    static void AimAtOpponent();
    static void Release();

private:
    void ThrowAtOpponent();
    void ShootAtBird(const LevelBirdsHunt& level);
    void FollowFlight();
    float PowerError(); // of this throw
    float Spread();     // around 0, mostly within 1

    Random chance; // of its own, so that it draws none of the game's
    PlayerSkill skill;
    bool taps, hasTapped = false;
    struct
    {
        float error = 0;
        float distance = 0; // of the opponent at the last throw; 0 before the first
    } sides[2]; // the left and the right fighter
};
