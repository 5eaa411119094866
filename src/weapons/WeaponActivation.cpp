#include "weapons/WeaponActivation.h"

#include "core/Scheduler.h"
#include "duel/Ground.h"
#include "duel/Level.h"
#include "engine/FieldAttribute.h"
#include "fighters/Character.h"
#include "weapons/FiringWeapon.h"

// activateMethod may name any method that WeaponGeneral or FiringWeapon lists in REFLECT_METHODS.
static const ButtonAttribute calls(TypeInfoOf<WeaponActivation>(), {"activateMethod"},
                                   MethodTableOf(static_cast<FiringWeapon*>(nullptr), AskedBy<void>{}));

REFLECT_FIELDS(WeaponActivation, type, collideType, targetScript, activateMethod, isAutoRemoved, activationTime)

void WeaponActivation::Init(WeaponActivationType newType, CollideObjectType newCollideType, Component* newTarget,
                            std::string newMethod)
{
    type = newType;
    collideType = newCollideType;
    targetScript = newTarget;
    activateMethod = std::move(newMethod);
}

static bool IsOfKind(ICollidable* collidedObject, CollideObjectType kind)
{
    switch (kind)
    {
    case CollideObjectType::Character: return dynamic_cast<Character*>(collidedObject);
    case CollideObjectType::Ground: return dynamic_cast<Ground*>(collidedObject);
    case CollideObjectType::All: return true;
    default: return false;
    }
}

bool WeaponActivation::IsActivationEnabled(WeaponActivationType activationType, ICollidable* collidedObject)
{
    if (type == WeaponActivationType::Hit)
        return collidedObject && IsOfKind(collidedObject, collideType);
    if (type != WeaponActivationType::Tap || activationType != WeaponActivationType::Tap)
        return false;

    const auto* weapon = Owner()->Get<WeaponGeneral>();
    if (IsActiveAndEnabled() && weapon && weapon->GetLevel())
        weapon->GetLevel()->ShakeCamera({});
    return true;
}

void WeaponActivation::Activate(WeaponGeneral* weapon, WeaponActivationType, ICollidable*)
{
    const bool isTap = type == WeaponActivationType::Tap;
    const auto call = [target = targetScript, method = activateMethod, weapon = Ref(weapon), isTap] {
        // The weapon may have got stuck since the tap. Then it ignores the tap, like all later ones.
        if (!isTap || (weapon && weapon->IsActive()))
            target->CallMethod(method);
    };
    if (!activateMethod.empty() && targetScript)
        Scheduler::Instance()->CallMethodWithDelay(targetScript.Get(), call, 0);
    if (isAutoRemoved)
        weapon->RemoveActivation(this);
}

void WeaponActivation::UpdateActivation(float deltaTime, WeaponGeneral* weapon, WeaponActivationType activationType,
                                        ICollidable* collidedObject)
{
    if (type != WeaponActivationType::Timer)
        return;
    time += deltaTime;
    if (activationTime <= time)
        Activate(weapon, activationType, collidedObject);
}
