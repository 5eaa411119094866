#include "weapons/Card.h"

#include "engine/ComponentNames.h"

static const NamedComponent<Card> ADDED;
