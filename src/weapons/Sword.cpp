#include "weapons/Sword.h"

#include "engine/ComponentNames.h"

static const NamedComponent<Sword> ADDED;

void Sword::SetCollidersEnabled(bool isEnabled)
{
    if (IsTargetFinishHim())
        CutWithWholeBlade();
    else
        Axe::SetCollidersEnabled(isEnabled);
}
