#pragma once

#include <cmath>

class SoundUtility
{
public:
    static float TransformPitch(float pitchSemiTones) { return std::exp2(pitchSemiTones / 12); } // to a factor
};
