#pragma once

#include "engine/Component.h"

// A sound that plays.
class SoundObject : public Component
{
public:
    float Volume() const { return volume; } // 0 to 1
    void SetVolume(float value) { volume = value; }
    float Pitch() const { return pitch; } // a factor
    void SetPitch(float value) { pitch = value; }
    float PlayingDuration() const { return playingDuration; }
    void SetPlayingDuration(float seconds) { playingDuration = seconds; } // stops then

private:
    float volume = 1, pitch = 1, playingDuration = 0;

    REFLECT(SoundObject, volume, pitch, playingDuration)
};
