#include "fatalities/FatalityMask.h"

#include "core/GlobalSettings.h"
#include "core/Scheduler.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityManager.h"
#include "render/MaskBase.h"
#include "render/MaskManager.h"

#include <algorithm>

void FatalityMask::OnFirstFrame()
{
    for (const std::string& name : {maskMethodName, decalMethodName})
        if (!name.empty())
            Scheduler::Instance()->CallMethodWithDelay(this, [this, name] { ChooseWorker(name); }, 0);
}

// Both maskMethodName and decalMethodName may name a function of either kind.
void FatalityMask::ChooseWorker(const std::string& name)
{
    constexpr std::pair<std::string_view, Worker> masks[] = {
        {"MaskRemoveAll", &FatalityMask::MaskRemoveAll},
        {"MaskRemoveHeadByHitHead", &FatalityMask::MaskRemoveHeadByHitHead},
        {"MaskRemoveBodyByHitBody", &FatalityMask::MaskRemoveBodyByHitBody},
        {"MaskRemoveHeadOrBodyByHitHeadOrBody", &FatalityMask::MaskRemoveHeadOrBodyByHitHeadOrBody},
        {"MaskRemovePartByHitPart", &FatalityMask::MaskRemovePartByHitPart},
    };
    constexpr std::pair<std::string_view, Worker> decals[] = {
        {"DecalOnAll", &FatalityMask::DecalOnAll},
        {"DecalOnBody", &FatalityMask::DecalOnBody},
        {"DecalOnBodyX3", &FatalityMask::DecalOnBodyX3},
        {"DecalOnBodyByHitHead", &FatalityMask::DecalOnBodyByHitHead},
        {"DecalOnBodyOrHeadByHitBodyOrHead", &FatalityMask::DecalOnBodyOrHeadByHitBodyOrHead},
    };
    for (const auto& [known, worker] : masks)
        if (known == name)
            cachedMaskMethod = worker;
    for (const auto& [known, worker] : decals)
        if (known == name)
            cachedDecalMethod = worker;
}

void FatalityMask::Activate(const Collider*, const BoneFollower* bone)
{
    if (!GlobalSettings::AllowBodyCut)
        return;
    if (cachedMaskMethod)
        (this->*cachedMaskMethod)(bone);
    if (cachedDecalMethod)
        (this->*cachedDecalMethod)(bone);
}

void FatalityMask::Deactivate()
{
    if (!GlobalSettings::AllowBodyCut)
        return;
    for (MaskBase* mask : currentMasks)
        if (mask)
            mask->FadeIn();
    currentMasks.clear();
    for (MaskBase* mask : currentDecals)
        if (mask)
            mask->RemoveDecals();
    currentDecals.clear();
}

FatalityManager* FatalityMask::CachedManager() const { return Owner()->GetInParents<FatalityManager>(); }

std::vector<MaskBase*> FatalityMask::GetCurrentMaks() const
{
    const FatalityManager* manager = CachedManager();
    const MaskManager* masks = manager ? manager->CharacterMaskManager() : nullptr;
    return masks ? masks->CurrentMasks() : std::vector<MaskBase*>();
}

const BoneFollower* FatalityMask::Head() const
{
    const FatalityManager* manager = CachedManager();
    return manager ? manager->GetUtilityBoneHead() : nullptr;
}

const BoneFollower* FatalityMask::Body() const
{
    const FatalityManager* manager = CachedManager();
    return manager ? manager->GetUtilityBoneBody() : nullptr;
}

MaskBase* FatalityMask::MaskOf(const BoneFollower* bone) const
{
    for (MaskBase* mask : GetCurrentMaks())
        if (bone && mask && mask->CachedUtilityBone() == bone->GetTransform())
            return mask;
    return nullptr;
}

// ---- Parts that vanish ----

void FatalityMask::Remove(MaskBase* mask)
{
    if (!mask)
        return;
    mask->FadeOut();
    if (std::find(currentMasks.begin(), currentMasks.end(), mask) == currentMasks.end())
        currentMasks.push_back(mask);
}

void FatalityMask::MaskRemoveAll(const BoneFollower*)
{
    for (MaskBase* mask : GetCurrentMaks())
        Remove(mask);
}

void FatalityMask::MaskRemoveHeadByHitHead(const BoneFollower* bone)
{
    if (bone == Head())
        Remove(MaskOf(bone));
}

void FatalityMask::MaskRemoveBodyByHitBody(const BoneFollower* bone)
{
    if (bone == Body())
        Remove(MaskOf(bone));
}

void FatalityMask::MaskRemoveHeadOrBodyByHitHeadOrBody(const BoneFollower* bone)
{
    if (bone == Head() || bone == Body())
        Remove(MaskOf(bone));
}

void FatalityMask::MaskRemovePartByHitPart(const BoneFollower* bone) { Remove(MaskOf(bone)); }

// ---- Marks ----

void FatalityMask::AddDecal(MaskBase* mask, Vector3 position)
{
    if (!mask)
        return;
    mask->AddDecal(decalType, position.XY());
    currentDecals.push_back(mask);
}

Vector3 FatalityMask::GetRandomPositionDecal(const MaskBase* mask) const
{
    const Collider* collider = mask ? mask->CachedMaskCollider() : nullptr;
    if (!collider)
        return {};
    const Bounds bounds = collider->GetBounds();
    const Vector3 low = bounds.centre - bounds.extents, high = bounds.centre + bounds.extents;
    const float x = Random::Looks.Range(low.x, high.x);
    return {x, Random::Looks.Range(low.y, high.y), 0};
}

void FatalityMask::DecalOnAll(const BoneFollower*)
{
    for (MaskBase* mask : GetCurrentMaks())
        if (mask)
            AddDecal(mask, mask->CachedUtilityBone()->Position());
}

void FatalityMask::DecalOnBody(const BoneFollower*)
{
    if (const BoneFollower* body = Body())
        AddDecal(MaskOf(body), body->GetTransform()->Position());
}

void FatalityMask::DecalOnBodyX3(const BoneFollower*)
{
    MaskBase* mask = MaskOf(Body());
    for (int32_t decal = 0; decal < 3; decal++)
        AddDecal(mask, GetRandomPositionDecal(mask));
}

void FatalityMask::DecalOnBodyByHitHead(const BoneFollower* bone)
{
    if (bone && bone == Head())
        DecalOnBody(bone);
}

void FatalityMask::DecalOnBodyOrHeadByHitBodyOrHead(const BoneFollower* bone)
{
    if (!bone)
        return;
    if (bone == Head())
        AddDecal(MaskOf(bone), bone->GetTransform()->Position());
    else if (bone == Body())
        for (MaskBase* mask : GetCurrentMaks())
            if (mask && mask != MaskOf(Head()))
                AddDecal(mask, mask->CachedUtilityBone()->Position());
}
