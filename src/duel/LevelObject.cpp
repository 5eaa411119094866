#include "duel/LevelObject.h"

REFLECT_FIELDS(LevelObject, type)
