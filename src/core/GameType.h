#pragma once

#include "engine/Reflect.h"

// The modes of a match. They are bits, so that one number can hold all unlocked modes.
ENUM(GameType, None = 0, VSComputer = 1, VSHuman = 2, BirdsHunt = 4, AppleShoot = 8, Tournament = 16, Multiplayer = 32)
