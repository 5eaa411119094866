#pragma once

#include "engine/Component.h"
#include "engine/SoundClip.h"

#include <memory>

// Plays a clip at its object's place. Its time passes also while nobody hears it.
class SoundSource : public Component
{
public:
    std::shared_ptr<SoundClip> clip; // set before Play

    float volume = 1;       // 0 to 1
    float pitch = 1;        // a factor
    float pan = 0;          // -1 left, 1 right
    float spatialBlend = 0; // above 0 distance and direction count, the more the nearer 1
    float spread = 0;       // degrees that it seems to fill
    float minDistance = 1, maxDistance = 500; // units: full volume up to the first, no quieter after the second
    bool isLooped = false;
    bool isMuted = false;

    void Play(); // from the start
    void Stop();
    void SetPaused(bool value);
    bool IsPlaying() const { return isPlaying && !isPaused; } // until the clip's end

    void OnAfterFrame() override;
    void OnDisable() override { Stop(); }

private:
    friend class SoundOutput;

    bool isPlaying = false, isPaused = false;
    double position = 0; // seconds in the clip, as long as nobody hears it
    uint32_t voice = 0;  // the output's, while it is heard

    REFLECT_IN_SOURCE(SoundSource)
};
