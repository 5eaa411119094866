#include "weapons/Watermelon.h"

#include "engine/ComponentNames.h"
#include "sound/AudioManager.h"

static const NamedComponent<Watermelon> ADDED;

void Watermelon::OnCreate()
{
    WeaponGeneral::OnCreate();
    disableSqrVelocityBorder = 70;
    disableAngularVelocityBorder = 0.2f;
}

void Watermelon::UpdateWeapon(float deltaTime)
{
    WeaponGeneral::UpdateWeapon(deltaTime);
    SpinPicture(deltaTime);
}

ICollidable* Watermelon::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = BurstingWeapon::Collided(info);
    AudioManager::PlayAudioWithKey("watermelon_collision_1");
    return collidedObject;
}
