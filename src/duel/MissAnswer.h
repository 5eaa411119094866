#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Character;
class Level;

// After a miss, the target reacts at once with relief, laughter or a taunt, and the camera moves to him, since his turn
// usually comes next. A component of a duel's level.
class MissAnswer : public Component
{
public:
    void OnFixedStep() override;
    static float TimeLeft(const Character& fighter); // seconds until the fighter's reaction ends; 0 without one

private:
    static bool IsThrowOver(const Level& level);
    void AnswerUnlessThrowGoesOn();
    void Give(Level& level, Character& target);

    float healthBefore = 0; // of the target, when the weapon left the hand
    Vector3 weaponPlace; // the last known place: the weapon may be gone
    bool isAnswered = false;

    REFLECT(MissAnswer)
};
