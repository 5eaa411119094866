#pragma once

#include "engine/Random.h"

#include <map>

enum class GameType : int32_t;

// Plays like somebody who has just found the game: presses the buttons that lead on until a match begins, plays it, and
// finds the way back to the menu. It throws an error if no button leads on.
class RoundPlayer
{
public:
    explicit RoundPlayer(uint64_t seed) : chance(seed) {}

    void Play(int32_t rounds); // begins on any screen and ends in the menu after the last match

    // The longest waits, in seconds
    const std::map<GameType, float>& ToFirstThrow() const { return toFirstThrow; } // from the touch on a mode
    float ToMenu() const { return toMenu; } // from the touch that led there

private:
    void TakeStep();
    void ChooseMode();
    void GoOn();
    void PlayMatch();

    Random chance;
    int32_t finished = 0;
    double modeChosen = 0, lastWayOn = 0; // times of touches; 0: no wait is measured
    std::map<GameType, float> toFirstThrow;
    float toMenu = 0;
};
