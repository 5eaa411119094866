#pragma once

#include "sound/NxSoundManager.h"
#include "sound/SoundObject.h"

// Plays through the device's own sound output. Unused in the game.
class NativeSoundObject : public SoundObject
{
public:
    void OnEnable() override;
    void OnAfterFrame() override;

    const std::string& UniqueID() const { return uniqueID; } // identifies the sound in the output

protected:
    void ApplyPause() override;
    void OnPlay() override;
    void StopSound() override;

private:
    NxSoundManager::Sound Description() const;
    void NxSoundManager_OnStoppedSound(const std::string& uid);

    std::string uniqueID; // empty: not started yet, or stopped
    Vector3 lastPosition;

    REFLECT(NativeSoundObject)
};
