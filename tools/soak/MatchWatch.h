#pragma once

#include "Episode.h"
#include "engine/Component.h"

class CharacterBase;
class Level;

struct ThrowFigures
{
    int32_t misses = 0, unseenMisses = 0; // unseen: landed outside of the picture
    float time = 0, longest = 0;          // seconds from the release to the next turn: sum and maximum
};

// Collects figures about a match: its turns, throws, lost bodies and file reads.
class MatchWatch : public Component
{
public:
    void OnFixedStep() override;

    int32_t Turns() const { return turns; } // only those with a throw
    const ThrowFigures& Throws() const { return throws; }
    // Throws whose weapon delayed the end of the turn by staying on one spot for over a second.
    int32_t StillThrows() const { return stillThrows; }
    float LongestStill() const { return longestStill; }
    const Episode& LongestTurn() const { return longestTurn; } // from the throw, without finishing scenes and offers
    const Episode& StillestTurn() const { return stillestTurn; } // the one in which nothing moved for the longest time
    int32_t TurnsAtLimit() const { return turnsAtLimit; }
    bool IsBodyLost() const { return isBodyLost; }
    bool IsFirstBeaten() const { return isFirstBeaten; } // stays known when the level is gone
    int64_t FilesRead() const; // since the first watched step

private:
    void WatchTurn(const Level& level);
    void WatchThrow(const Level& level);
    void EndThrow();
    void WatchStillness(const Level& level);
    void WatchRest(const Level& level);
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
    Episode longestTurn, stillestTurn;
    std::string weaponName; // of the last throw
    std::vector<Vector3> restPlaces;
    float restTime = 0; // seconds
    double watchTime = 0;
    int64_t filesReadBefore = -1;

    REFLECT(MatchWatch)
};
