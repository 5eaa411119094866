#include "weapons/EmittedEgg.h"

#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "fighters/Character.h"
#include "weapons/Emission.h"
#include "weapons/ExplodeComponent.h"

static const NamedComponent<EmittedEgg> ADDED;

ICollidable* EmittedEgg::Collided(CollisionInfo& info)
{
    ICollidable* collidedObject = WeaponGeneral::Collided(info);
    if (!eggExplodeEffectPrefab.IsEmpty())
        Emission::InstantiatePrefab(eggExplodeEffectPrefab.GetAsset(), level->FXsTransform(),
                                    GetTransform()->Position());
    if (const auto* character = dynamic_cast<Character*>(collidedObject))
        isFatalityWithDelay = character->IsFinishHim();
    if (auto* explosion = Owner()->Get<ExplodeComponent>())
        explosion->Explode(this, level, true, true, isFatalityWithDelay, fatalityDelay);
    CachedRigidbody()->SetKinematic(true);
    Disabled(true);
    return collidedObject;
}
