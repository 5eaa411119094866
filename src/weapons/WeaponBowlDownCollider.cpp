#include "weapons/WeaponBowlDownCollider.h"

#include "engine/ComponentNames.h"
#include "weapons/Emission.h"
#include "weapons/WeaponGeneral.h"

static const NamedComponent<WeaponBowlDownCollider> ADDED;

void WeaponBowlDownCollider::OnCollide(WeaponGeneral* weapon, CollisionInfo& info, ICollidable* collidedObject)
{
    if (!collidedObject)
        return;
    collidedObject->ApplyForce(collisionForce, ForceMode::VelocityChange, info);
    ShakeCamera(weapon, collidedObject);
    if (Emission* emission = weapon->CachedEmission(); emission && ShowsHitOn(collidedObject))
        emission->EmitOnHit(info.position, info.otherCollider->GetTransform());
}
