#include "engine/SoundSource.h"

#include "engine/Clock.h"
#include "engine/SoundOutput.h"

REFLECT_FIELDS(SoundSource, clip, volume, pitch, pan, spatialBlend, spread, minDistance, maxDistance, isLooped, isMuted)

void SoundSource::Play()
{
    Stop();
    isPaused = false;
    isPlaying = clip != nullptr;
    position = 0;
    if (isPlaying)
        SoundOutput::Add(this);
}

void SoundSource::Stop()
{
    if (!isPlaying)
        return;
    isPlaying = false;
    SoundOutput::Remove(this);
}

void SoundSource::SetPaused(bool value) { isPaused = value; }

void SoundSource::OnAfterFrame()
{
    if (!IsPlaying() || SoundOutput::IsHeard()) // the output stops the source at the clip's end
        return;
    position += static_cast<double>(Clock::UnscaledDeltaTime() * pitch);
    if (!isLooped && position >= static_cast<double>(clip->Length()))
        Stop();
}
