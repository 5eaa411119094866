#pragma once

#include "duel/Level.h"

// A duel of two players on one device.
class LevelVSHuman : public Level
{
public:
    static SceneObject* MakeTemplate();

    void EnableDragging() override;
    bool IsCheeredOver(const Character*) const override { return true; }

    bool HasPlayerLost(const Character*) const override { return false; } // one of the two players has won

protected:
    void RecordEnd(const Character* loser) override;

private:
    REFLECT(LevelVSHuman)
};
