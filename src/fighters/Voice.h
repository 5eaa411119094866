#pragma once

#include "core/FighterTypes.h"

#include <string_view>

// What a fighter feels: "pain", "laugh" or "relief"
void PlayVoice(CharacterVoiceType throat, std::string_view feeling);
