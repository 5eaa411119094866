#pragma once

#include "sound/SingleSoundObject.h"

// Starts when its clip has been loaded, and goes if it can't be.
class StreamingSoundObject : public SingleSoundObject
{
public:
    void Play(float delay, float fadeIn) override;
    bool IsFinish() override;

private:
    void Start(std::shared_ptr<SoundClip> clip, float delay, float fadeIn);

    REFLECT(StreamingSoundObject)
};
