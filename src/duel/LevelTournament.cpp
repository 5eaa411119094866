#include "duel/LevelTournament.h"

#include "engine/Random.h"
#include "engine/Scene.h"
#include "fighters/Character.h"
#include "progression/TournamentManager.h"

static const LevelTemplate added(GameType::Tournament, &LevelTournament::MakeTemplate);

static TournamentManager* Tournament() { return TournamentManager::Instance(); }

SceneObject* LevelTournament::MakeTemplate()
{
    auto* level = SceneObject::CreateTemplate("Level")->Add<LevelTournament>();
    return MakeDuelTemplate(level, "LevelTournament", GameType::Tournament);
}

const std::vector<FloorSettings>& LevelTournament::LevelFloorSettings() { return Tournament()->FloorSettings(); }

void LevelTournament::Init(ObjectsSpawner* spawner, CameraController* camera)
{
    LevelVSComputer::Init(spawner, camera);
    if (characterSecond)
        characterSecond->SetHittingProbabilities(Tournament()->CurrentEnemyHittingProbability());
    Tournament()->StartTournamentLevel();
}

CharacterBase* LevelTournament::CreateBaseCharacter(bool flipped, const CharacterBase* characterTemplate, float)
{
    return LevelVSComputer::CreateBaseCharacter(flipped, characterTemplate, Tournament()->CurrentEnemyHealth());
}

void LevelTournament::EndLevel(Character* loser)
{
    Tournament()->EndTournamentLevel(loser != characterFirst);
    LevelVSComputer::EndLevel(loser);
}

// The stronger opponents now and then miss on purpose.
void LevelTournament::ShiftComputerShot(float& hittingProbability, float& side)
{
    constexpr float goodShot = 0.85f;
    const TournamentDifficultType difficulty = Tournament()->DifficultType();
    const bool isStrong = difficulty == TournamentDifficultType::Medium || difficulty == TournamentDifficultType::Hard;
    if (hittingProbability < goodShot || !isStrong ||
        Random::Game.UnitInclusive() > Tournament()->HittingOffsetProbability())
        return;
    hittingProbability = Tournament()->HittingOffset();
    side = difficulty == TournamentDifficultType::Hard ? 1.0f : -1.0f;
}

void LevelTournament::OnApplicationPause(bool isPaused) { Tournament()->SetCanBeContinued(!isPaused); }
