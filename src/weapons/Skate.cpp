#include "weapons/Skate.h"

#include "engine/ComponentNames.h"

static const NamedComponent<Skate> ADDED;
