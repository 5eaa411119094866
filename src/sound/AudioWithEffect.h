#pragma once

#include "engine/Component.h"

#include <string>

// Plays a sound when its object is created. The sound stops with the object if isStopOnEffectDestroy is set. Unused in
// the game.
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
