#pragma once

#include "core/CustomDebug.h"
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
    static void Initialize() { initialized = true; } // an output would be given the two callbacks here
    static void PlaySound(const std::string& /*uid*/, const std::string& /*filePath*/, const Sound&) { Initialize(); }
    static void PlaySound(const std::string& /*fileName*/) {}
    static void UpdateSound(const std::string& /*uid*/, const Sound&) { Initialize(); }
    static void StopSound(const std::string& /*uid*/) { Initialize(); }
    static void PauseSound(const std::string& /*uid*/, bool /*pause*/) { Initialize(); }
    static void SetListenerPosition(Vector3) { Initialize(); }

    // How an output reports.
    static void OnStoppedSoundCallback(const std::string& uid) { OnStoppedSound(uid); }
    static void OnErrorSoundCallback(const std::string& error)
    {
        CustomDebug::Log(error);
        OnErrorSound(error);
    }
    static inline Event<const std::string&> OnStoppedSound; // by its uid
    static inline Event<const std::string&> OnErrorSound;

private:
    static inline bool initialized = false;
};
