#pragma once

#include "sound/AudioKeys.h"

// Pieces of music that play at the same time. Only their volumes change, so that none restarts when the game switches
// back to it.
class Themes
{
public:
    static void Switch(SoundKey heard, SoundKey silent);
    static void SetVolume(SoundKey key, float volume); // 0 to 1; starts the piece if it isn't playing
    static float Volume(SoundKey key);
};
