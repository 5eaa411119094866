#pragma once

#include "engine/Component.h"

class CharacterBase;
class Level;

struct ThrowFigures
{
    int32_t misses = 0, unseenMisses = 0; // that came down outside of the picture
    float time = 0, longest = 0;          // seconds from the release to the next turn
};

struct SlowTurn
{
    float seconds = 0;
    double matchTime = 0; // seconds since the watch began
    char weapon[32] = "";
};

// Looks on while a match is played, after each step.
class MatchWatch : public Component
{
public:
    void OnFixedStep() override;

    int32_t Turns() const { return turns; } // that came to a throw
    const ThrowFigures& Throws() const { return throws; }
    int32_t StillThrows() const { return stillThrows; } // that held the turn for over a second on one spot
    float LongestStill() const { return longestStill; }
    const SlowTurn& LongestTurn() const { return longestTurn; } // from the throw on, finishing scenes not counted
    const SlowTurn& StillestTurn() const { return stillestTurn; } // in which nothing moved for so long
    int32_t TurnsAtLimit() const { return turnsAtLimit; }
    bool IsBodyLost() const { return isBodyLost; }
    bool IsFirstBeaten() const { return isFirstBeaten; } // stays known when the level is gone
    int64_t FilesRead() const; // since the match began

private:
    void WatchTurn(const Level& level);
    void WatchThrow(const Level& level);
    void EndThrow();
    void WatchStillness(const Level& level);
    void WatchRest(const Level& level);
    void Note(SlowTurn& worst, float seconds) const;
    static bool IsLost(const CharacterBase* fighter, const Level& level);

    int32_t turns = 0, turnsAtLimit = 0;
    bool wasReleased = false, isBodyLost = false, isFirstBeaten = false;
    ThrowFigures throws;
    Ref<const CharacterBase> target;
    float throwTime = 0, targetHealth = 0;
    bool hasHit = false, hasLanded = false, isLandingSeen = false;
    int32_t stillThrows = 0;
    float stillTime = 0, longestStill = 0; // seconds
    Vector3 stillPlace;
    SlowTurn longestTurn, stillestTurn;
    std::string weaponName; // of this turn
    std::vector<Vector3> restPlaces;
    float restTime = 0; // seconds
    double watchTime = 0;
    int64_t filesReadBefore = -1;

    REFLECT(MatchWatch)
};
