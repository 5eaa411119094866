#pragma once

#include "sound/SoundObject.h"

// Only a bundle of settings, which new sounds take over.
class SoundSettings : public SoundObject
{
    REFLECT(SoundSettings)
};
