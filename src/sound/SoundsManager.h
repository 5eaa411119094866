#pragma once

#include "core/SingletonComponent.h"

class SoundObject;

// Plays sounds. None are there yet.
class SoundsManager : public SingletonComponent<SoundsManager>
{
public:
    std::vector<SoundObject*> GetPlayingAudioObjects(std::string_view /*key*/, bool /*includePausedAudio*/) const
    {
        return {};
    }

    REFLECT(SoundsManager)
};
