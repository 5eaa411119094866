#pragma once

#include "engine/SoundSource.h"
#include "sound/SoundObject.h"

// Plays through a SoundSource on the same object.
class SingleSoundObject : public SoundObject
{
public:
    void OnFrame() override;

protected:
    SoundSource* Source(); // added if missing

    void ApplySubItem() override;
    void ApplyPause() override;
    void ApplyParameters() override;
    void OnPlay() override;
    void StopSound() override;

private:
    Ref<SoundSource> source;

    REFLECT(SingleSoundObject)
};
