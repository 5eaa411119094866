#include "weapons/Molotov.h"

#include "engine/ComponentNames.h"

static const NamedComponent<Molotov> ADDED;

void Molotov::OnHitActivation()
{
    isCollideEnabled = false;
    RemoveAllActivations();
    EmitObjects();
    Explode();
}
