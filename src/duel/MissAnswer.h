#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Character;
class Level;

// Who was meant and not hit has his say at once, and the view turns to him: his turn is next. Beside the level of a
// duel.
class MissAnswer : public Component
{
public:
    void OnFixedStep() override;
    static float TimeLeft(const Character& fighter); // seconds until it has finished and draws

private:
    static bool IsThrowOver(const Level& level);
    void AnswerUnlessThrowGoesOn();
    void Give(Level& level, Character& target);

    float healthBefore = 0; // of the target, when the weapon left the hand
    Vector3 weaponPlace;    // the last one, if it has burst
    bool isThrowWatched = false, isAnswered = false;

    REFLECT(MissAnswer)
};
