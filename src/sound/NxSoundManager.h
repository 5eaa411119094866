#pragma once

#include "engine/Event.h"
#include "engine/Maths.h"

#include <string>

// The device's own sound output. There is none here, so what it is asked for does nothing and it reports nothing.
class NxSoundManager
{
public:
    struct Sound
    {
        float volume, pitch;
        bool looped;
        Vector3 position;
        float minDistance, maxDistance, rolloff;
    };
    static void PlaySound(const std::string& /*uid*/, const std::string& /*filePath*/, const Sound&) {}
    static void UpdateSound(const std::string& /*uid*/, const Sound&) {}
    static void StopSound(const std::string& /*uid*/) {}
    static void PauseSound(const std::string& /*uid*/, bool /*pause*/) {}
    static void SetListenerPosition(Vector3) {}

    static inline Event<const std::string&> OnStoppedSound; // by its uid
};
