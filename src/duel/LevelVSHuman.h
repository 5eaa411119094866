#pragma once

#include "duel/Level.h"

// Two players take turns on one device.
class LevelVSHuman : public Level
{
public:
    static SceneObject* MakeTemplate();
    void EnableDragging() override;

private:
    REFLECT(LevelVSHuman)
};
