#include "weapons/LoveArrow.h"

#include "duel/Ground.h"
#include "engine/ComponentNames.h"
#include "sound/AudioManager.h"

static const NamedComponent<LoveArrow> ADDED;

void LoveArrow::OnTapActivation() { AudioManager::PlayAudioWithKey("frozen_spear_fatality_explode_3"); }

void LoveArrow::DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth)
{
    if (dynamic_cast<Ground*>(collidedObject))
    {
        isCollideEnabled = false;
        RemoveAllActivations();
        EmitObjects();
    }
    WeaponGeneral::DriveInto(collidedObject, info, depth);
}
