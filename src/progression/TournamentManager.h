#pragma once

#include "core/SingletonComponent.h"
#include "duel/FloorSettings.h"
#include "fighters/Character.h"

ENUM(TournamentDifficultType, None = 0, Easy = 1, Medium = 2, Hard = 3)

// The running tournament. None can be started yet; a tournament duel meets an opponent without any special strength.
class TournamentManager : public SingletonComponent<TournamentManager>
{
public:
    void StartTournamentLevel() {}
    void EndTournamentLevel(bool /*isWin*/) {}
    void SetCanBeContinued(bool) {}

    TournamentDifficultType DifficultType() const { return TournamentDifficultType::None; }
    const std::vector<::FloorSettings>& FloorSettings() const { return floorSettings; }
    float CurrentEnemyHealth() const { return health; }
    const std::vector<HittingPobability>& CurrentEnemyHittingProbability() const { return hittingProbability; }
    float HittingOffset() const { return 1; }
    float HittingOffsetProbability() const { return 0; }

private:
    std::vector<::FloorSettings> floorSettings{{}};
    float health = 100;
    std::vector<HittingPobability> hittingProbability{{.minProbability = 0.5f, .maxProbability = 1}};

    REFLECT(TournamentManager, floorSettings, health, hittingProbability)
};
