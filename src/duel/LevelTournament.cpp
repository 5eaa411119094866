#include "duel/LevelTournament.h"

#include "core/GameType.h"
#include "duel/Mode.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "fighters/Character.h"
#include "progression/TournamentManager.h"
#include "session/GameManager.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopup.h"
#include "ui/GUIScreenManager.h"

static const LevelTemplate ADDED(GameType::Tournament, &LevelTournament::MakeTemplate);
static const Mode::Adder ADDED(GameType::Tournament,
                               {.name = "tournament",
                                .opponent = Opponent::Computer,
                                .isLadder = true,
                                .place = 4,
                                .colour = PartColour::Amber,
                                .unlockBorder = &GameManager::TournamentUnlockBorder,
                                .isNew = &GUIScreenManager::IsNeedPlayUnlockTournamentModeEffect,
                                .leavingQuestion = PopupType::LeavingTournament,
                                .whenLeft = [] { TournamentManager::Instance()->ResetTournament(); }});

SceneObject* LevelTournament::MakeTemplate()
{
    auto* level = SceneObject::CreateTemplate("Level")->Add<LevelTournament>();
    return MakeDuelTemplate(level, "LevelTournament", GameType::Tournament);
}

const std::vector<FloorSettings>& LevelTournament::LevelFloorSettings()
{
    return TournamentManager::Instance()->FloorSettings();
}

void LevelTournament::Init(ObjectsSpawner* spawner, CameraController* camera)
{
    LevelVSComputer::Init(spawner, camera);
    if (characterSecond)
        characterSecond->SetHittingProbabilities(TournamentManager::Instance()->CurrentEnemyHittingProbability());
    TournamentManager::Instance()->StartTournamentLevel();
}

CharacterBase* LevelTournament::CreateBaseCharacter(bool flipped, const CharacterBase* characterTemplate, float)
{
    return LevelVSComputer::CreateBaseCharacter(flipped, characterTemplate,
                                                TournamentManager::Instance()->CurrentEnemyHealth());
}

void LevelTournament::RecordEnd(const Character* loser)
{
    TournamentManager::Instance()->EndTournamentLevel(!HasPlayerLost(loser));
    LevelVSComputer::RecordEnd(loser);
}

// In medium and hard tournaments, the computer now and then aims less well on purpose.
void LevelTournament::ShiftComputerShot(float& hittingProbability, float& side)
{
    constexpr float goodShot = 0.85f;
    const TournamentDifficultType difficulty = TournamentManager::Instance()->DifficultType();
    const bool isStrong = difficulty == TournamentDifficultType::Medium || difficulty == TournamentDifficultType::Hard;
    if (hittingProbability < goodShot || !isStrong ||
        Random::Game.UnitInclusive() > TournamentManager::Instance()->HittingOffsetProbability())
        return;
    hittingProbability = TournamentManager::Instance()->HittingOffset();
    side = difficulty == TournamentDifficultType::Hard ? 1.0f : -1.0f;
}

void LevelTournament::OnApplicationPause(bool isPaused)
{
    TournamentManager::Instance()->SetCanBeContinued(beaten ? !HasPlayerLost(beaten) : !isPaused);
}
