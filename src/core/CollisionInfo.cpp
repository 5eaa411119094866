#include "core/CollisionInfo.h"

#include "core/WeaponType.h"

REFLECT_FIELDS(PeriodicalDamageInfo, position, weaponType, frequency, radius, damage, duration, isSpreadEnabled, type)
