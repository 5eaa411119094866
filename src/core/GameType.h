#pragma once

#include "engine/Reflect.h"

// A match has one of these; sets of unlocked modes join them as bits.
ENUM(GameType, None = 0, VSComputer = 1, VSHuman = 2, BirdsHunt = 4, AppleShoot = 8, Tournament = 16, Multiplayer = 32)
