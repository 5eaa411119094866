#pragma once

#include "engine/SoundSource.h"
#include "sound/SoundObject.h"

// Heard through the sound source of its own object.
class SingleSoundObject : public SoundObject
{
public:
    void OnFrame() override;

protected:
    SoundSource* Source(); // added when it is first needed

    void ApplySubItem() override;
    void ApplyPause() override;
    void ApplyParameters() override;
    void OnPlay() override;
    void StopSound() override;

private:
    Ref<SoundSource> source;

    REFLECT(SingleSoundObject)
};
