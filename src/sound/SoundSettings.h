#pragma once

#include "sound/SoundObject.h"

// Never plays: it only holds the sound parameters that new sounds copy.
class SoundSettings : public SoundObject
{
    REFLECT(SoundSettings)
};
