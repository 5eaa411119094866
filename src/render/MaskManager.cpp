#include "render/MaskManager.h"

#include "core/GlobalSettings.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "fighters/WeaponBowlDownCollider.h"
#include "render/MaskBase.h"
#include "render/MaskSkeleton.h"

#include <algorithm>
#include <array>

// ---- Set-up ----

static MaskedSkeleton* AddPicture(SceneObject* decal, std::string_view region, float scale, float degrees)
{
    auto* picture = decal->Add<MaskedSkeleton>();
    picture->SetPicture("effects", region);
    decal->SetLocalScale({scale, scale, 1});
    decal->SetLocalEuler({0, 0, degrees});
    return picture;
}

// A few of each, so that no two wounds of a part are alike.
static std::vector<Ref<Decal>> MakeDecals()
{
    struct Kind
    {
        DecalType type;
        std::string_view region;
    };
    constexpr std::array kinds{Kind{DecalType::Blood, "effect/wound-blood"},
                               Kind{DecalType::Scorch, "effect/wound-scorch"},
                               Kind{DecalType::Acid, "effect/wound-acid"}};
    std::vector<Ref<Decal>> decals;
    for (const Kind& kind : kinds)
        for (int32_t number = 0; number < 4; number++)
        {
            auto* decal = SceneObject::CreateTemplate("Decal")->Add<Decal>();
            decal->decalType = kind.type;
            const float variation = static_cast<float>(number);
            decal->maskedFill = AddPicture(decal->Owner(), kind.region, 0.75f + 0.12f * variation, 25 * variation - 40);
            decals.emplace_back(decal);
        }
    return decals;
}

static Decal* MakeCut()
{
    auto* decal = SceneObject::CreateTemplate("Cut")->Add<Decal>();
    decal->maskedCut = AddPicture(decal->Owner(), "effect/streak", 1.2f, 35);
    return decal;
}

MaskManager* MaskManager::AddTo(SceneObject* character, SkeletonAnimation* skeleton)
{
    auto* manager = character->Add<MaskManager>();
    const std::vector<Ref<Decal>> decals = MakeDecals();
    const Ref cut = MakeCut();
    constexpr std::array<std::string_view, 6> parts{"body", "head", "arm_l", "arm_r", "thigh_l", "thigh_r"};
    for (auto* follower : skeleton->Owner()->GetAllInChildren<BoneFollower>(true))
    {
        if (std::find(parts.begin(), parts.end(), follower->BoneName()) == parts.end())
            continue;
        auto* slot = follower->Owner()->Add<MaskSkeleton>();
        slot->skeletonAnimation = skeleton;
        slot->slotName = follower->BoneName();
        auto* mask = follower->Owner()->Add<MaskBase>();
        mask->prefabsDecal = decals;
        mask->prefabsCutDecal = {cut};
    }
    return manager;
}

// ---- Wounds ----

std::vector<MaskBase*> MaskManager::CurrentMasks() const { return Owner()->GetAllInChildren<MaskBase>(); }

void MaskManager::OnDestroy()
{
    for (MaskBase* mask : CurrentMasks())
        mask->RemoveDecals();
}

MaskBase* MaskManager::GetMask(std::string_view slotName) const
{
    for (MaskBase* mask : CurrentMasks())
        if (mask->SlotName() == slotName)
            return mask;
    return nullptr;
}

void MaskManager::AddDecal(MaskBase* onMask, DecalType type, Vector2 position)
{
    if (onMask)
        onMask->AddDecal(type, position);
}

void MaskManager::AddCutDecal(MaskBase* onMask, Vector2 position, Vector2 direction)
{
    if (onMask)
        onMask->AddCutDecal(position, direction);
}

void MaskManager::ApplyDamage(const CollisionInfo& info)
{
    if (!GlobalSettings::AllowBodyCut)
        return;
    float strongest = 0;
    if (info.collider)
        for (const auto* part : info.collider->Owner()->GetAllInChildren<WeaponBowlDownCollider>())
            strongest = std::max(strongest, part->CollisionForce());
    ApplyDamage(info, strongest > collisionForceCut);
}

void MaskManager::ApplyDamage(const CollisionInfo& info, bool withCut)
{
    if (!GlobalSettings::AllowBodyCut || !info.otherCollider)
        return;
    for (MaskBase* mask : CurrentMasks())
    {
        if (mask->CachedMaskCollider() != info.otherCollider)
            continue;
        mask->AddDecal(info.decalType, ClosestPoint(info));
        if (withCut)
            mask->AddCutDecal(info.position.XY(), info.direction.XY());
        return;
    }
}

// Where the weapon's way enters the part.
Vector2 MaskManager::ClosestPoint(const CollisionInfo& info)
{
    constexpr float reach = 10000; // units to either side of the hit
    const Vector3 direction = info.direction.Normalized();
    const auto entered = info.otherCollider->Raycast(info.position - direction * reach, direction, 2 * reach);
    return entered.value_or(info.position).XY();
}
