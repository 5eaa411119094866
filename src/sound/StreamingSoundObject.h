#pragma once

#include "sound/SingleSoundObject.h"

// Loads its clip before it plays. If the clip can't be loaded, the sound is destroyed.
class StreamingSoundObject : public SingleSoundObject
{
public:
    void Play(float delay, float fadeIn) override;
    bool IsFinish() override;

private:
    void Start(std::shared_ptr<SoundClip> clip, float delay, float fadeIn);

    REFLECT(StreamingSoundObject)
};
