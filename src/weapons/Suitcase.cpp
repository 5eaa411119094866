#include "weapons/Suitcase.h"

#include "engine/ComponentNames.h"
#include "weapons/Emission.h"

static const NamedComponent<Suitcase> ADDED;

ICollidable* Suitcase::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (Emission* emission = CachedEmission(); emission && isTrailActive)
    {
        isTrailActive = false;
        emission->StopTrails();
    }
    return collidedObject;
}

// The empty suitcase isn't removed.
void Suitcase::EmitObjects()
{
    EmitPieces();
    ShowPicture("weapon/70-open");
}
