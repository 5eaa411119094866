#pragma once

#include "duel/Level.h"

// Two players take turns on one device.
class LevelVSHuman : public Level
{
public:
    static SceneObject* MakeTemplate();

    void EnableDragging() override;
    bool IsCheeredOver(const Character*) const override { return true; }

protected:
    void RecordEnd(const Character* loser) override;
    bool IsEndLost(const Character*) const override { return false; } // somebody has always won

private:
    REFLECT(LevelVSHuman)
};
