#pragma once

#include "core/GameType.h"
#include "duel/Location.h"

enum class CharacterNameType : int32_t;

constexpr size_t menuMemory = 192 << 20; // bytes; about what the menu needs

// Shows the first picture, then starts the game. If files other than sounds are missing or damaged, the game ends with
// a message.
void LaunchGame();

// Starts the game without the first picture. The engine must be running.
void StartGame();

// Ends the present match, if there is one, and starts another. Without a location, the game chooses one.
void StartDuel(CharacterNameType player, CharacterNameType opponent, GameType type = GameType::VSComputer,
               LocationType location = LocationType::None);
// Starts a match against the computer: the player keeps his fighter and gets another opponent than last time.
void StartNextDuel();
