#include "sound/NativeSoundObject.h"

#include "engine/SceneObject.h"

void NativeSoundObject::OnEnable()
{
    NxSoundManager::OnStoppedSound += {this, &NativeSoundObject::NxSoundManager_OnStoppedSound};
}

void NativeSoundObject::OnPlay()
{
    static int32_t globalCounter = 0;
    uniqueID = SubItem()->Name() + "__" + std::to_string(++globalCounter);
    NxSoundManager::PlaySound(uniqueID, SubItem()->StreamingAssetPath(), Description());
}

void NativeSoundObject::OnAfterFrame()
{
    if (const Vector3 position = GetTransform()->Position(); position != lastPosition)
    {
        lastPosition = position;
        isDirty = true;
    }
    if (isDirty && !uniqueID.empty())
        NxSoundManager::UpdateSound(uniqueID, Description());
    SoundObject::OnAfterFrame();
}

void NativeSoundObject::ApplyPause() { NxSoundManager::PauseSound(uniqueID, IsPaused()); }

void NativeSoundObject::StopSound()
{
    SoundObject::StopSound();
    NxSoundManager::StopSound(uniqueID);
    uniqueID.clear(); // later reports about this sound are ignored
}

void NativeSoundObject::NxSoundManager_OnStoppedSound(const std::string& uid)
{
    if (uid != uniqueID)
        return;
    isPlaying = false;
    Callback();
}

NxSoundManager::Sound NativeSoundObject::Description() const
{
    Vector3 position = GetTransform()->Position();
    if (overrideZAxis)
        position.z = zAxisPosition;
    return {TotalVolume(), pitch, loop, position, minDistance, maxDistance, spatialBlend};
}
