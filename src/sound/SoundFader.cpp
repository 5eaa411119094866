#include "sound/SoundFader.h"

#include <algorithm>

float SoundFader::Fade() const
{
    if (fadeDuration <= 0)
        return targetValue;
    const float share = std::clamp(elapsed / fadeDuration, 0.0f, 1.0f);
    return std::clamp(initialValue + (targetValue - initialValue) * share, 0.0f, 1.0f);
}

void SoundFader::Begin(float from, float to, float time)
{
    initialValue = from;
    targetValue = to;
    fadeDuration = time;
    elapsed = 0;
}
