#include "weapons/AcidBottle.h"

#include "duel/Ground.h"
#include "engine/ComponentNames.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

static const NamedComponent<AcidBottle> ADDED;

ICollidable* AcidBottle::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (dynamic_cast<Ground*>(collidedObject) || dynamic_cast<CharacterBase*>(collidedObject))
        AudioManager::PlayAudioWithKey("acid_bottle_corrosion");
    return collidedObject;
}
