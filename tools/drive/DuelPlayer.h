#pragma once

#include "engine/Random.h"

// Plays a match through touches, as somebody does who aims well but not exactly. In a match of two players it plays
// both. It drags, lets go, and taps at what it has thrown.
class DuelPlayer
{
public:
    explicit DuelPlayer(uint64_t seed, bool taps = true) : chance(seed), taps(taps) {}

    // Until the result shows; false if it hasn't within so many seconds.
    bool Play(float longest);

    // Lets the game run until a throw is asked for; false if the match ends before, or the time.
    static bool AwaitTurn(float longest);
    // Degrees counter-clockwise from the right, and the share of full power.
    static void Throw(float angle, float power);
    static bool IsMatchOver();
    static void Tap(); // at the weapon in flight

private:
    void TakeTurn();
    void FollowFlight();

    Random chance; // of its own, so that it draws none of the game's
    bool taps;
};
