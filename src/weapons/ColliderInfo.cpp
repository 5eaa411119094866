#include "weapons/ColliderInfo.h"

#include "engine/ComponentNames.h"

static const NamedComponent<ColliderInfo> ADDED;
