#include "sound/StreamingSoundObject.h"

#include "core/CustomDebug.h"
#include "sound/SoundsManager.h"
#include "sound/StreamingAudioBuffer.h"

void StreamingSoundObject::Play(float delay, float fadeIn)
{
    isPaused = true; // while the clip is loading
    const auto start = [self = Ref(this), delay, fadeIn](std::shared_ptr<SoundClip> clip) {
        if (self && !self->IsStopped())
            self->Start(std::move(clip), delay, fadeIn);
    };
    SoundsManager::Instance()->StreamingAudioBuffer()->LoadClip(SubItem()->Name(), SubItem()->clipref.assetGUID, start);
}

void StreamingSoundObject::Start(std::shared_ptr<SoundClip> clip, float delay, float fadeIn)
{
    if (clip)
    {
        Source()->clip = std::move(clip);
        SingleSoundObject::Play(delay, fadeIn);
        return;
    }
    CustomDebug::LogWarning("Loaded audio clip is null. Name : " + SubItem()->Name(), Owner());
    Stop(0);
}

bool StreamingSoundObject::IsFinish()
{
    const bool isOver = SingleSoundObject::IsFinish();
    if (isOver)
        Callback();
    return isOver;
}
