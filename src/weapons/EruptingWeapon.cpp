#include "weapons/EruptingWeapon.h"

#include "engine/SceneObject.h"
#include "fighters/Character.h"

ICollidable* EruptingWeapon::Collided(CollisionInfo& info)
{
    PendingAction hit(level);
    info.isDisableRestore = info.isDisableFatality = true;
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (auto* character = dynamic_cast<CharacterBase*>(collidedObject))
    {
        eruption = std::move(hit);
        currentCharacter = character;
        StuckIn(character);
    }
    else
        Missed();
    return collidedObject;
}

void EruptingWeapon::Erupt(bool isFatalityStartedWithDelay, float fatalityDelay)
{
    constexpr float forceUnit = 3e6f, below = 100; // units under the body
    currentCharacter->ApplyExplosionForce(
        {.position = currentCharacter->BodyTransform()->Position() - Vector3(0, below),
         .force = forceFountain * forceUnit,
         .minForce = minForceFountain,
         .radius = radiusFountain,
         .damage = damageFountain,
         .weaponType = weaponType,
         .isFatalityStartedWithDelay = isFatalityStartedWithDelay,
         .fatalityDelay = fatalityDelay});
}
