#pragma once

#include "online/MultiplayerMessages.h"

class LevelMultiplayer;

// Checks whether a message from the opponent's device is possible in this match. The sender may be a manipulated
// program.
class MessageChecks
{
public:
    static bool IsPossible(const LevelSettings& settings); // received before the match
    static bool IsPossible(const MultiplayerMessageShootSettings& message, const LevelMultiplayer& level);
    static bool IsPossible(const MultiplayerMessageWeaponParams& message, const LevelMultiplayer& level);
    static bool IsPossible(const MultiplayerMessageRagdollRestore& message, const LevelMultiplayer& level);
    static bool IsPossible(const MultiplayerMessageEmissionSettings& message, const LevelMultiplayer& level);
    static bool IsPossible(const MultiplayerMessageHealth& message, const LevelMultiplayer& level);
    static bool IsPossible(const MultiplayerMessageRagdollTransform& message, const LevelMultiplayer& level);
    static bool IsPossible(const MultiplayerMessageRagdollApply&, const LevelMultiplayer&) { return true; }
    static bool IsPossible(const MultiplayerMessageWeaponCollideCharacter& message, const LevelMultiplayer& level);
    static bool IsPossible(const MultiplayerMessageEmoji& message, const LevelMultiplayer&)
    {
        return !EnumName(message.emojiType).empty();
    }
};
