#pragma once

#include "engine/Component.h"
#include "engine/SoundClip.h"

#include <memory>

// Plays a clip, silently if there is no sound output.
class SoundSource : public Component
{
public:
    std::shared_ptr<SoundClip> clip; // set before Play

    float volume = 1;       // 0 to 1
    float pitch = 1;        // a factor
    float pan = 0;          // -1 left, 1 right
    float spatialBlend = 0; // 0: heard the same everywhere; 1: distance and direction count fully
    float spread = 0;       // degrees; how wide the sound seems to be
    float minDistance = 1, maxDistance = 500; // units; the volume falls only between them
    bool isLooped = false;
    bool isMuted = false;

    void Play(); // from the start
    void Stop();
    void SetPaused(bool value);
    bool IsPlaying() const { return isPlaying && !isPaused; }

    void OnAfterFrame() override;
    void OnDisable() override { Stop(); }

private:
    friend class SoundOutput;

    bool isPlaying = false, isPaused = false;
    double position = 0; // seconds in the clip; counted only without a sound output
    uint32_t voice = 0;  // the output's number for this sound; 0: none

    REFLECT_IN_SOURCE(SoundSource)
};
