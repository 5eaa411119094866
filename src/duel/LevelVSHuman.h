#pragma once

#include "duel/Level.h"

// Two players take turns on one device.
class LevelVSHuman : public Level
{
public:
    static SceneObject* MakeTemplate();

    void EnableDragging() override;
    bool IsCheeredOver(const Character*) const override { return true; }

    bool HasPlayerLost(const Character*) const override { return false; } // one of them has won

protected:
    void RecordEnd(const Character* loser) override;

private:
    REFLECT(LevelVSHuman)
};
