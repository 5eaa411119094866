#include "weapons/EmittedHeart.h"

#include "engine/ComponentNames.h"

static const NamedComponent<EmittedHeart> ADDED;
