#pragma once

#include "DuelPlayer.h"

class Level;

// Plays a match in which things meet that rarely do: the fighters stand close together, on any ground; taps come around
// hits, landings and the end of turns; offers are accepted, refused or left alone.
class ClashPlayer
{
public:
    explicit ClashPlayer(uint64_t seed) : chance(seed), thrower(seed + 1, learner, false) {}

    bool Play(float longest); // until the result is shown; false if that takes more than `longest` seconds

private:
    enum class Moment
    {
        Release,
        NearTarget,
        Hit,
        NearGround,
        TurnEnd,
        Count
    };
    bool AnswerPopup(); // true: something was touched
    void PutShooterAnywhere(Level& level);
    void PutTargetNear(Level& level);
    void Throw();
    void TapAround(Moment moment);
    bool IsTime(Moment moment, float lead) const;

    Random chance;
    DuelPlayer thrower;
    bool isAnswered = false; // the offer that is shown
};
