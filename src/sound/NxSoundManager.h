#pragma once

#include "core/CustomDebug.h"
#include "engine/Event.h"
#include "engine/Maths.h"

#include <string>

// The interface to a device's own sound output. It isn't implemented for any platform: calls do nothing, and no event
// is sent.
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
    static void Initialize() { initialized = true; } // an implementation would register the callbacks below
    static void PlaySound(const std::string& /*uid*/, const std::string& /*filePath*/, const Sound&) { Initialize(); }
    static void PlaySound(const std::string& /*fileName*/) {}
    static void UpdateSound(const std::string& /*uid*/, const Sound&) { Initialize(); }
    static void StopSound(const std::string& /*uid*/) { Initialize(); }
    static void PauseSound(const std::string& /*uid*/, bool /*pause*/) { Initialize(); }
    static void SetListenerPosition(Vector3) { Initialize(); }

    // Callbacks for the device's sound output
    static void OnStoppedSoundCallback(const std::string& uid) { OnStoppedSound(uid); }
    static void OnErrorSoundCallback(const std::string& error)
    {
        CustomDebug::Log(error);
        OnErrorSound(error);
    }
    static inline Event<const std::string&> OnStoppedSound; // with the sound's uid
    static inline Event<const std::string&> OnErrorSound;

private:
    static inline bool initialized = false;
};
