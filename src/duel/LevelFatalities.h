#pragma once

#include "duel/Level.h"

// Shows finishing scenes: the first fighter automatically shoots at the second, who is about to die.
class LevelFatalities : public Level
{
public:
    static SceneObject* MakeTemplate();

    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    void SwitchActiveViveze() override;
    void EnableDragging() override;
    void EndLevel(Character* loser) override;
    void RecordIfFinished() override {} // this match isn't recorded
    void Shoot();

private:
    Vector3 characterSecondStartPosition;

    REFLECT(LevelFatalities)
};
