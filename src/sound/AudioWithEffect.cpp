#include "sound/AudioWithEffect.h"

#include "sound/AudioManager.h"
#include "sound/SoundObject.h"

void AudioWithEffect::OnCreate()
{
    AudioManager::PlayAudioWithKey(soundName, [volume = volume](SoundObject* sound) {
        if (sound)
            sound->SetVolume(volume);
    });
}

void AudioWithEffect::OnDestroy()
{
    if (isStopOnEffectDestroy && AudioManager::InstanceIfExist())
        AudioManager::StopAudioWithKey(soundName, fadeOutDuration);
}
