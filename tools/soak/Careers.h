#pragma once

#include "DuelPlayer.h"

enum class CharacterNameType : int32_t;
enum class GameType : int32_t;

// Plays a duel until the result is shown, and returns whether the player has won. The seed is for the player's throws.
bool WinsDuel(CharacterNameType player, CharacterNameType opponent, GameType mode, uint64_t seed,
              const PlayerSkill& skill);

// Plays the first matches of `players` players of each skill, and prints how many they win.
void PlayCareers(int players);

// For each kind of player, simulates this number of careers (see CareerPlayer) and prints their progress. Returns false
// if players typically wait too long for something new, for the first new fighter or for the last one.
bool CheckCareers(int players);
