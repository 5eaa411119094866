#pragma once

#include "engine/Routine.h"

class Character;
class Level;

// The throw at somebody who is out on his feet: everybody holds their breath, and who is spared by it falls all the
// same. Beside the level of a duel.
class LastThrow : public Component
{
public:
    void OnFixedStep() override;
    static void Miss(Character* spared); // he comes to, sighs with relief, and goes out like a light

private:
    static bool IsOnLastWay(const Level& level, const Character& target);
    Routine Collapse(Ref<Character> spared);

    REFLECT(LastThrow)
};
