#pragma once

#include "engine/Component.h"

#include <string>

// The sound of an effect, for as long as the effect is there. Nothing uses it.
class AudioWithEffect : public Component
{
public:
    void OnCreate() override;
    void OnDestroy() override;

private:
    std::string soundName;
    float volume = 1;
    bool isStopOnEffectDestroy = false;
    float fadeOutDuration = 0; // seconds

    REFLECT(AudioWithEffect, soundName, volume, isStopOnEffectDestroy, fadeOutDuration)
};
