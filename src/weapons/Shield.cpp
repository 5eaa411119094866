#include "weapons/Shield.h"

#include "engine/ComponentNames.h"
#include "sound/AudioManager.h"

static const NamedComponent<Shield> ADDED;

void Shield::OnCreate()
{
    Mjolnir::OnCreate();
    disableSqrVelocityBorder = 70;
    disableAngularVelocityBorder = 0.2f;
}

void Shield::UpdateWeapon(float deltaTime)
{
    Mjolnir::UpdateWeapon(deltaTime);
    SpinPicture(deltaTime);
}

void Shield::OnTapActivation()
{
    if (isCollideEnabled) // a tap takes effect a frame later, and it may have hit a fighter by then
        FlyStraightOn();
}

ICollidable* Shield::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = Mjolnir::Collided(info);
    if (collidedObject)
    {
        CachedRigidbody()->SetUseGravity(true); // a tap may have switched it off
        AudioManager::PlayAudioWithKey("mjolnir_ground_collision");
    }
    return collidedObject;
}

void Shield::Activate(WeaponActivationType activationType, ICollidable* collidedObject)
{
    Mjolnir::Activate(activationType, collidedObject);
    AudioManager::PlayAudioWithKey("rainbow_cat_activation_2");
}
