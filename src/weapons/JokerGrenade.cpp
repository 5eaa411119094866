#include "weapons/JokerGrenade.h"

#include "core/Scheduler.h"
#include "engine/ComponentNames.h"
#include "sound/AudioManager.h"

static const NamedComponent<JokerGrenade> ADDED;

void JokerGrenade::Shoot()
{
    constexpr float giggling = 1.5f, fade = 0.5f; // seconds
    WeaponGeneral::Shoot();
    Scheduler::Instance()->CallMethodWithDelay(
        this, [] { AudioManager::StopAudioWithKey("joker_grenade_flying", fade); }, giggling);
}

ICollidable* JokerGrenade::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (collidedObject && !disableExplode)
        Explode();
    return collidedObject;
}
