#pragma once

#include "engine/Reflect.h"

// Collections of pictures that belong to no fighter.
ENUM(SpriteCollectionType, None = 0, Brooklyn = 1, Cemetery = 2, City1 = 3, City2 = 4, Desert = 5, Space = 6,
     GUIDailyGiftScreen = 7, GUIGameScreen = 8, GUIMenuScreen = 9, GUIResultScreen = 10, GUIRouletteScreen = 11,
     GUIVersusScreen = 12, GUIColorCommon = 13, GUIA8 = 14, GUIAdditive = 15, GUIFlags = 16, GUIIconAchievement = 17,
     GUIIconAvatar = 18, GUIIconWeapons = 19, GUIIconShop = 20, GUIMultiplayerFlags = 21, GUIPremultiply = 22,
     AdsMan = 23, DancerOne = 24, DancerTwo = 25, Birds = 26, Fruit = 27, Weapons = 28, Decals = 29, TutorialBase = 30,
     TutorialShooting = 31, GUIShop = 32, GUIProgressBar = 33)
