#pragma once

#include "duel/Level.h"

// Shows finishing scenes: the first fighter shoots by itself at a second one that is about to die.
class LevelFatalities : public Level
{
public:
    static SceneObject* MakeTemplate();

    void Init(ObjectsSpawner* spawner, CameraController* camera) override;
    void SwitchActiveViveze() override;
    void EnableDragging() override;
    void EndLevel(Character* loser) override;
    void RecordIfFinished() override {} // it counts for nothing
    void Shoot();

private:
    Vector3 characterSecondStartPosition;

    REFLECT(LevelFatalities)
};
