#pragma once

#include "duel/Level.h"

class GUIPopup;

// A duel whose second fighter is played by the computer.
class LevelVSComputer : public Level
{
public:
    static SceneObject* MakeTemplate();

    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    void EnableDragging() override;
    void EnemyShooting();
    bool ShowRevivePopup(); // false: nothing was shown
    void ResetShotSettings(); // a fighter was hit

private:
    void RevivePopup_OnPopupHide(GUIPopup* popup);

    int32_t playerHealthPercentForLoseInEasyMatches = 60; // at or below it the computer goes easy on a new player

    REFLECT(LevelVSComputer, playerHealthPercentForLoseInEasyMatches)
};
