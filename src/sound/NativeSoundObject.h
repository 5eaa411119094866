#pragma once

#include "sound/NxSoundManager.h"
#include "sound/SoundObject.h"

// Heard through the device's own sound output, which is told of every change and tells when the sound has ended.
// Nothing uses it.
class NativeSoundObject : public SoundObject
{
public:
    void OnEnable() override;
    void OnAfterFrame() override;

    const std::string& UniqueID() const { return uniqueID; } // by which the output knows it

protected:
    void ApplyPause() override;
    void OnPlay() override;
    void StopSound() override;

private:
    NxSoundManager::Sound Description() const;
    void NxSoundManager_OnStoppedSound(const std::string& uid);

    std::string uniqueID; // empty unless it has been started
    Vector3 lastPosition; // that the output knows

    REFLECT(NativeSoundObject)
};
