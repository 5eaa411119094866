#include "weapons/EmittedAcidPart.h"

#include "core/WeaponType.h"
#include "engine/ComponentNames.h"
#include "engine/Template.h"

static const NamedComponent<EmittedAcidPart> ADDED;

static const ReferencesByName<AcidPool> pools([](std::string_view name) -> Ref<AcidPool> {
    return name == "acid pool" ? AcidPool::MakeTemplate()->Get<AcidPool>() : nullptr;
});

void EmittedAcidPart::OnGroundCollided(Collider* ground, Vector3 point)
{
    EmittedObject::OnGroundCollided(ground, point);
    StopEffect();
    if (isNeedDestroy || !acidPoolPrefab)
        return;
    acidPool = Instantiate(acidPoolPrefab.Get(), GetTransform());
    const Vector3 place = AcidPool::PositionOnFloor(ground, point);
    acidPool->GetTransform()->SetPosition(place);
    acidPool->RotateToAngle(AcidPool::SlopeOfFloor(ground, place));
    acidPool->SetLifeTime(-1);
}

void EmittedAcidPart::StopPool()
{
    if (acidPool && !isNeedDestroy)
        acidPool->RootSystem()->Stop();
}

void EmittedAcidPart::Activate(CharacterBase* character, Collider* part)
{
    if (isActivated)
        StopPool();
    EmittedObject::Activate(character, part);
}

void EmittedAcidPart::RemoveObject()
{
    StopPool();
    EmittedObject::RemoveObject();
}
