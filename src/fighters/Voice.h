#pragma once

#include "core/FighterTypes.h"

#include <string_view>

// Plays the sound of a fighter's "pain", "laugh" or "relief".
void PlayVoice(CharacterVoiceType throat, std::string_view feeling);
