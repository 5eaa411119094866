#pragma once

#include "duel/LevelVSComputer.h"

// One duel of a tournament.
class LevelTournament : public LevelVSComputer
{
public:
    static SceneObject* MakeTemplate();

    const std::vector<FloorSettings>& LevelFloorSettings() override;
    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    CharacterBase* CreateBaseCharacter(bool flipped, const CharacterBase* characterTemplate,
                                       float forcedHealth) override;
    void ShiftComputerShot(float& hittingProbability, float& side) override;
    bool IsHintAtFullForce() const override { return false; }
    void OnApplicationPause(bool isPaused) override; // in the background, an undecided duel counts as given up

protected:
    void RecordEnd(const Character* loser) override;

private:
    REFLECT(LevelTournament)
};
