#include "weapons/Emission.h"

#include "core/AssetLink.h"
#include "core/GameObjectAnimationExtension.h"
#include "duel/Level.h"
#include "engine/Template.h"
#include "render/MaskManager.h"
#include "weapons/WeaponGeneral.h"

void Emission::Show(const std::string& effect, Vector3 position, Transform* parent)
{
    const auto* weapon = Owner()->Get<WeaponGeneral>();
    if (weapon && weapon->GetLevel())
        weapon->GetLevel()->CreateWeaponEffect(effect, false, position, parent);
}

// What is hit spills what it has in its veins; birds are not told apart.
void Emission::EmitOnHitDriveInto(Vector3 position, Transform* parent)
{
    Show(onHitDriveIntoEffect, position, parent);
    const auto* masks = parent ? parent->Object()->GetInParents<MaskManager>() : nullptr;
    Show(masks ? masks->BloodEffect() : "effects/Blood", position, parent);
}

void Emission::StartTrails(Transform* parent, Vector3 position, Vector2, EmitType type)
{
    const SceneObject* prefab = type == EmitType::Shoot ? AssetLink(trailEffect).GetAsset() : nullptr;
    if (prefab)
        trail = Instantiate(prefab, Place{position, {}}, parent);
}

// What the weapon has left behind fades in its place.
void Emission::StopTrails()
{
    if (!trail)
        return;
    trail->SetParent(GetTransform()->Parent());
    GameObjectAnimationExtension::StopFX(trail);
    trail = nullptr;
}
