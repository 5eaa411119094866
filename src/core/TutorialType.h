#pragma once

#include "engine/Reflect.h"

// The tutorials. Most of them explain a weapon. Preferences store the numbers.
ENUM(TutorialType, None = 0, Card = 1, Cat = 2, Disk = 3, FireworkArrow = 4, Mjolnir = 5, Gamepad = 6, Kunai = 7,
     AlienProbe = 8, Propeller = 9, Shovel = 10, Aiming = 11, Shooting = 12, FrozenSpear = 13, MagicArrow = 14,
     Dog = 15, Ice = 16, Rocket = 17, Boomerang = 18, Cleaver = 19, FireShuriken = 20, Skull = 21, PickAxe = 22,
     HuntressArrow = 23, Shotgun = 24, Spinner = 25, Raccoon = 26, Broomstick = 27, Turkey = 28, MjolnirUpgrade = 29)
