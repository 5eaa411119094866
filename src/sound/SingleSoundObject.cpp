#include "sound/SingleSoundObject.h"

#include "engine/SceneObject.h"

SoundSource* SingleSoundObject::Source()
{
    if (!source)
        source = Owner()->GetOrAdd<SoundSource>();
    return source;
}

void SingleSoundObject::OnFrame()
{
    isPlaying = Source()->IsPlaying();
    SoundObject::OnFrame();
}

void SingleSoundObject::ApplySubItem()
{
    Source()->Stop(); // it may still be playing another clip
    source->clip = SubItem()->clip;
}

void SingleSoundObject::ApplyPause() { Source()->SetPaused(IsPaused()); }
void SingleSoundObject::OnPlay() { Source()->Play(); }

void SingleSoundObject::ApplyParameters()
{
    Source();
    source->volume = TotalVolume();
    source->pitch = pitch;
    source->pan = pan;
    source->spatialBlend = spatialBlend;
    source->spread = spread;
    source->minDistance = minDistance;
    source->maxDistance = maxDistance;
    source->isLooped = loop;
    source->isMuted = mute;
}

void SingleSoundObject::StopSound()
{
    if (source)
    {
        source->Stop();
        source->clip = nullptr;
    }
    SoundObject::StopSound();
}
