#include "weapons/JellyFish.h"

#include "duel/Ground.h"
#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "sound/AudioManager.h"
#include "weapons/Emission.h"
#include "weapons/WeaponCollider.h"

static const NamedComponent<JellyFish> ADDED;

void JellyFish::UpdateWeapon(float deltaTime)
{
    WeaponGeneral::UpdateWeapon(deltaTime);
    if (!isActivated || isBurst)
        return;
    jellyLifeTime += deltaTime;
    if (jellyLifeTime < periodicalDamageInfo.duration)
        return;
    Burst();
    AudioManager::PlayAudioWithKey(destroySound);
}

void JellyFish::Burst()
{
    isBurst = true;
    if (Emission* emission = CachedEmission())
        emission->EmitOnExplosion(GetTransform()->Position());
    Disabled(false);
    level->RemoveWeapon(this);
}

ICollidable* JellyFish::Collided(CollisionInfo& info)
{
    info.isDontApplyRagdoll = true;
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (!collidedObject)
        return nullptr;
    RemoveAllActivations();
    if (dynamic_cast<Ground*>(collidedObject))
    {
        if (isExplodeByHit)
            Burst();
        AudioManager::PlayAudioWithKey(destroySound);
    }
    return collidedObject;
}

void JellyFish::DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth)
{
    if (!WeaponCollider::IsLiving(collidedObject))
        return;
    const PendingAction sticking(level); // the turn goes on until the shocks have begun
    WeaponGeneral::DriveInto(collidedObject, info, depth);
    ShowPicture("weapon/11-shocking");
    StartDamageField();
    isActivated = true;
    AudioManager::PlayAudioWithKey("jellyfish_shock");
}

void JellyFish::EmitObjects()
{
    constexpr float upwards = 90; // degrees
    if (Emission* emission = CachedEmission())
        emission->EmitObjects(level, GetTransform()->Position(), upwards, reflectionSpeed);
    Disabled(false);
    level->RemoveWeapon(this);
}
