#pragma once

#include "engine/Random.h"

#include <map>

enum class GameType : int32_t;

// Plays as somebody who has just found the game: touches what leads on until a match begins, plays that, and finds the
// way back to the menu. A way that is covered or missing stops it.
class RoundPlayer
{
public:
    explicit RoundPlayer(uint64_t seed) : chance(seed) {}

    void Play(int32_t rounds); // from whatever is shown now until the menu after the last one

    // The longest that it had to wait, in seconds
    const std::map<GameType, float>& ToFirstThrow() const { return toFirstThrow; } // from the touch on a mode
    float ToMenu() const { return toMenu; }                                        // from the touch that led there

private:
    void TakeStep();
    void ChooseMode();
    void GoOn();
    void PlayMatch();

    Random chance;
    int32_t finished = 0;
    double modeChosen = 0, lastWayOn = 0; // when; 0: not now
    std::map<GameType, float> toFirstThrow;
    float toMenu = 0;
};
