#include "weapons/WeaponKunai.h"

#include "engine/ComponentNames.h"

static const NamedComponent<WeaponKunai> ADDED;
