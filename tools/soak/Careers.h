#pragma once

#include "DuelPlayer.h"

enum class CharacterNameType : int32_t;
enum class GameType : int32_t;

// Plays a duel to its end, up to the result. The seed is the player's, not the game's.
bool WinsDuel(CharacterNameType player, CharacterNameType opponent, GameType mode, uint64_t seed,
              const PlayerSkill& skill);

// Plays the first matches of so many players of each skill, and says how many they win.
void PlayCareers(int players);

// So many lives of each kind of player, on the clock. False if somebody waits too long for something new, or can't get
// every fighter.
bool CheckCareers(int players);
