#pragma once

#include "engine/Routine.h"

class Character;
class Level;

// Handles the last throw of a duel, at a fighter who is beaten but still stands: it adds suspense, and lets him fall
// even if the throw misses. A component of the level's object.
class LastThrow : public Component
{
public:
    void OnFixedStep() override;
    static void Miss(Character* spared); // the spared fighter falls, usually after a sigh of relief

private:
    static bool IsOnLastWay(const Level& level, const Character& target);
    Routine Collapse(Ref<Character> spared);

    REFLECT(LastThrow)
};
