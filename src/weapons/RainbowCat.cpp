#include "weapons/RainbowCat.h"

#include "engine/ComponentNames.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

static const NamedComponent<RainbowCat> ADDED;

void RainbowCat::SetIsWeaponVisible(bool value)
{
    if (value && !isWeaponVisible)
        CreateSoundPlay();
    Mjolnir::SetIsWeaponVisible(value);
}

void RainbowCat::OnTapActivation()
{
    FlyStraightOn();
    Arm(WeaponActivationType::Hit, CollideObjectType::All, "OnHitActivation");
}

void RainbowCat::Activate(WeaponActivationType activationType, ICollidable* collidedObject)
{
    Mjolnir::Activate(activationType, collidedObject);
    AudioManager::PlayAudioWithKey("rainbow_cat_activation_2");
}

ICollidable* RainbowCat::Collided(CollisionInfo& info)
{
    activationSound.clear(); // otherwise the hit would play the tap's sound
    ICollidable* collidedObject = Mjolnir::Collided(info);
    if (!collidedObject)
        return nullptr;
    if (dynamic_cast<CharacterBase*>(collidedObject))
    {
        OnHitActivation();
        return collidedObject;
    }
    currentReboundQuantity++;
    if (currentReboundQuantity >= reboundQuantity && Explode(destroyByExplode))
        AudioManager::PlayAudioWithKey("rainbow_cat_main_explosion");
    else
        isCollideEnabled = true;
    return collidedObject;
}

void RainbowCat::OnHitActivation()
{
    if (!collideWithCharacterWasDone && Explode(destroyByExplode))
    {
        collideWithCharacterWasDone = true;
        ExplosionSoundPlay();
    }
    CachedRigidbody()->SetKinematic(true);
}

void RainbowCat::CreateSoundPlay() { AudioManager::PlayAudioWithKey("rainbow_cat_create_2"); }
void RainbowCat::ExplosionSoundPlay() { AudioManager::PlayAudioWithKey("rainbow_cat_main_explosion"); }
