#pragma once

#include "engine/Component.h"

class CharacterBase;
class Level;

// Looks on while a match is played, after each step.
class MatchWatch : public Component
{
public:
    void OnFixedStep() override;

    int32_t Turns() const { return turns; } // that came to a throw
    int32_t StillThrows() const { return stillThrows; } // that held the turn for over a second on one spot
    float LongestStill() const { return longestStill; }
    int32_t TurnsAtLimit() const { return turnsAtLimit; }
    bool IsBodyLost() const { return isBodyLost; }
    bool IsFirstBeaten() const { return isFirstBeaten; } // stays known when the level is gone
    int64_t FilesRead() const; // since the match began

private:
    void WatchTurn(const Level& level);
    void WatchStillness(const Level& level);
    static bool IsLost(const CharacterBase* fighter, const Level& level);

    int32_t turns = 0, turnsAtLimit = 0;
    bool wasReleased = false, isBodyLost = false, isFirstBeaten = false;
    int32_t stillThrows = 0;
    float stillTime = 0, longestStill = 0; // seconds
    Vector3 stillPlace;
    int64_t filesReadBefore = -1;

    REFLECT(MatchWatch)
};
