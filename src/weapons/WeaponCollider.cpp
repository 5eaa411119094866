#include "weapons/WeaponCollider.h"

#include "duel/Level.h"
#include "fighters/CharacterBase.h"
#include "weapons/Emission.h"
#include "weapons/WeaponGeneral.h"

REFLECT_FIELDS(WeaponCollider, shakeDuration, shakeAmplitude)

void WeaponCollider::OnCollide(WeaponGeneral* weapon, CollisionInfo& info, ICollidable* collidedObject)
{
    if (!collidedObject)
        return;
    ShakeCamera(weapon, collidedObject);
    if (!IsLiving(collidedObject))
        return;

    // Velocity() is from before the impact; the physics solver has already changed the body's velocity.
    const Vector3 before = weapon->Velocity();
    const Vector3 after{-before.x * weapon->Bounciness(), before.y, before.z};
    weapon->SetVelocity(after);
    if (!weapon->IsPhysical())
        return;
    if (RigidBody* body = weapon->CachedRigidbody())
        body->SetVelocity(after);
    if (Emission* emission = weapon->CachedEmission())
        emission->EmitOnHit(info.position, info.otherCollider->GetTransform());
}

void WeaponCollider::ShakeCamera(WeaponGeneral* weapon, ICollidable* collidedObject) const
{
    if (dynamic_cast<CharacterBase*>(collidedObject) && shakeDuration > 0)
        weapon->GetLevel()->ShakeCamera({.duration = shakeDuration, .amplitude = shakeAmplitude});
}

bool WeaponCollider::IsLiving(ICollidable* collidedObject)
{
    const auto* object = dynamic_cast<LevelObject*>(collidedObject);
    return object && (object->Type() == LevelObjectType::Bird || dynamic_cast<const CharacterBase*>(object));
}
