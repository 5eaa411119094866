#pragma once

#include "core/SingletonComponent.h"
#include "duel/Location.h"

// The ground that both devices of an online match stand on.
struct LevelSettings
{
    LocationType locationType{};
    std::vector<Vector2> floorHeights; // rows and pictures of the floor's pieces

    REFLECT(LevelSettings, locationType, floorHeights)
};

struct MatchSettings
{
    LevelSettings levelSettings;

    REFLECT(MatchSettings, levelSettings)
};

// Finds opponents online and agrees with them on the match. There is no connection yet.
class MultiplayerManager : public SingletonComponent<MultiplayerManager>
{
public:
    bool IsMainPlayer() const { return true; } // this device decides what happens
    float TurnTimerDuration() const { return turnTimerDuration; }
    float FinishHimTimerDuration() const { return finishHimTimerDuration; }

    MatchSettings matchSettings;

private:
    float turnTimerDuration = 20, finishHimTimerDuration = 10; // seconds

    REFLECT(MultiplayerManager, turnTimerDuration, finishHimTimerDuration)
};
