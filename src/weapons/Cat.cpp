#include "weapons/Cat.h"

#include "core/GameObjectAnimationExtension.h"
#include "duel/Ground.h"
#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "engine/Template.h"
#include "render/EffectsManager.h"

static const NamedComponent<Cat> ADDED;

void Cat::DriveInto(ICollidable* collidedObject, CollisionInfo& info, float depth)
{
    if (dynamic_cast<Ground*>(collidedObject))
    {
        RemoveAllActivations();
        VanishInPuff();
    }
    WeaponGeneral::DriveInto(collidedObject, info, depth);
}

Routine Cat::VanishInPuff()
{
    constexpr float puffDuration = 0.5f; // seconds
    GetTransform()->SetLocalScale({});
    co_await NextFrame();

    const SceneObject* puff = EffectsManager::Instance()->EffectPrefabByType(EffectType::WeaponCatDeath);
    deathEffect = Instantiate(puff, Place{GetTransform()->Position(), {}}, level->GetTransform());
    co_await Seconds(puffDuration);

    if (deathEffect)
        GameObjectAnimationExtension::StopFX(deathEffect);
    Disabled(false);
    level->RemoveWeapon(this);
}
