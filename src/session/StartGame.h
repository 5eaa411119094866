#pragma once

#include "core/GameType.h"
#include "duel/Location.h"

enum class CharacterNameType : int32_t;

constexpr size_t menuMemory = 192 << 20; // bytes, which the menu fills

// What the program does: shows the first picture, then starts the game. Ends the game with a word to the player where
// its files are damaged.
void LaunchGame();

// Puts the game's first objects into the scene. The engine is running; the driver and tests call it once, without the
// first picture.
void StartGame();

// In place of whatever is played now. Without a location the game chooses one.
void StartDuel(CharacterNameType player, CharacterNameType opponent, GameType type = GameType::VSComputer,
               LocationType location = LocationType::None);
// Against the computer, with the player's fighter and another opponent than last time.
void StartNextDuel();
