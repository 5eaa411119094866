#include "weapons/Snowball.h"

#include "engine/ComponentNames.h"

static const NamedComponent<Snowball> ADDED;
