#pragma once

#include "sound/AudioKeys.h"

// Music whose pieces play side by side, so that none begins anew when it is heard again.
class Themes
{
public:
    static void Switch(SoundKey heard, SoundKey silent);
    static void SetVolume(SoundKey key, float volume); // 0 to 1; begins it if it doesn't play yet
    static float Volume(SoundKey key);
};
