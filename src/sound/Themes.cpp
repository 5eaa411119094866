#include "sound/Themes.h"

#include "sound/AudioManager.h"
#include "sound/SoundObject.h"
#include "sound/SoundsManager.h"

void Themes::Switch(SoundKey heard, SoundKey silent)
{
    SetVolume(heard, 1);
    SetVolume(silent, 0);
}

float Themes::Volume(SoundKey key)
{
    const std::vector<SoundObject*> playing = SoundsManager::Instance()->GetPlayingAudioObjects(key, true);
    return playing.empty() ? 0 : playing.front()->Volume();
}

void Themes::SetVolume(SoundKey key, float volume)
{
    const std::vector<SoundObject*> playing = SoundsManager::Instance()->GetPlayingAudioObjects(key, true);
    for (SoundObject* theme : playing)
        theme->SetVolume(volume);
    if (playing.empty())
        AudioManager::PlayAudioWithKey(key, [volume](SoundObject* theme) {
            if (theme)
                theme->SetVolume(volume);
        });
}
