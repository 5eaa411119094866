/*
 * Puts wounds and cuts on a body part as children of its object, and registers their fills and
 * cuts with the part's MaskSkeleton. RandomDecal picks an unused template, then Wear makes room,
 * creates the mark and registers it. Hiding works apart from this: Hide makes attachments
 * transparent and keeps their colours, and FadeIn puts the colours back.
 */
#include "render/MaskBase.h"

#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Template.h"
#include "render/MaskManager.h"
#include "render/MaskSkeleton.h"

#include <algorithm>
#include <utility>

MaskSkeleton* MaskBase::CachedMaskSkeleton() const { return Owner()->Get<MaskSkeleton>(); }
const std::string& MaskBase::SlotName() const { return CachedMaskSkeleton()->slotName; }

Collider* MaskBase::CachedMaskCollider() const
{
    // Only direct children are searched, not the object itself.
    for (const Transform* child = GetTransform()->FirstChild(); child; child = child->NextSibling())
        if (auto* collider = child->Object()->Get<Collider>())
            return collider;
    return nullptr;
}

// ---- Marks ----

const Decal* MaskBase::RandomDecal(const std::vector<Ref<Decal>>& prefabs, DecalType type)
{
    std::vector<Ref<Decal>> left = prefabs;
    std::erase_if(left, [&](const Ref<Decal>& prefab) {
        const bool isWorn =
            std::find(prefabInstantiate.begin(), prefabInstantiate.end(), prefab) != prefabInstantiate.end();
        return !prefab || prefab->decalType != type || isWorn;
    });
    if (left.empty())
        return nullptr;
    // The pick is remembered, and RemoveDecals doesn't clear this list, so a template isn't picked
    // twice for the same part.
    return prefabInstantiate.emplace_back(Random::Looks.Pick(left));
}

// Must run before the decal is destroyed, since it reads the decal's fields.
void MaskBase::Forget(Decal* decal)
{
    CachedMaskSkeleton()->RemoveMaskedFill(decal->maskedFill);
    CachedMaskSkeleton()->RemoveMaskedCut(decal->maskedCut);
}

// Removes the oldest wound if the part has MAX_DECALS marks. Cuts are never removed here.
void MaskBase::PrepareAddDecal()
{
    if (currentDecals.size() < MAX_DECALS)
        return;
    // With a cut, wound A and wound B in the list, A goes and the cut stays.
    const auto oldest = std::find_if(currentDecals.begin(), currentDecals.end(),
                                     [](const Ref<Decal>& decal) { return !decal->IsCut(); });
    if (oldest == currentDecals.end())
        return;
    Forget(*oldest);
    (*oldest)->Owner()->Destroy();
    currentDecals.erase(oldest);
}

void MaskBase::Wear(const Decal* prefab, Vector3 position)
{
    PrepareAddDecal();
    Decal* decal = Instantiate(prefab, GetTransform());
    // As a child, the mark moves with the part; its position is in the world, so it's set after
    // the parent.
    decal->GetTransform()->SetPosition(position);
    CachedMaskSkeleton()->AddMaskedCut(decal->maskedCut);
    CachedMaskSkeleton()->AddMaskedFill(decal->maskedFill);
    currentDecals.emplace_back(decal);
}

void MaskBase::AddDecal(DecalType type, Vector2 position) { AddDecal(RandomDecal(prefabsDecal, type), position); }

void MaskBase::AddDecal(const Decal* prefab, Vector2 position)
{
    if (prefab)
        Wear(prefab, position);
}

void MaskBase::AddCutDecal(Vector2 position, Vector2 direction)
{
    AddCutDecal(RandomDecal(prefabsCutDecal, DecalType::None), position, direction);
}

void MaskBase::AddCutDecal(const Decal* prefab, Vector2 position, Vector2 direction)
{
    if (!prefab)
        return;
    if (std::any_of(currentDecals.begin(), currentDecals.end(), [](const Ref<Decal>& decal) { return decal->IsCut(); }))
    {
        FadeOut();
        return;
    }
    // The cut goes to a fixed place on the part; `position` and `direction` only place and turn
    // the blood effect.
    Wear(prefab, CutPlace());
    if (fxMeatDrop)
    {
        const Quaternion facing = Quaternion::FromEuler({0, direction.x < 0 ? 180.0f : 0.0f, 0});
        Instantiate(fxMeatDrop.Get(), Place{position, facing}, GetTransform());
    }
    for (const std::string& name : additionalCutSlots)
        Hide(CachedMaskSkeleton()->skeletonAnimation->GetSkeleton().FindSlot(name));
}

// The place for a cut: where the picture of the part's bones is attached (see skeletonSlotPrefix).
Vector3 MaskBase::CutPlace() const
{
    const SkeletonData& data = *CachedMaskSkeleton()->skeletonAnimation->Data();
    const std::string name = std::string(MaskManager::skeletonSlotPrefix) + SlotName();
    const int32_t slot = data.FindSlot(name);
    // Without such a slot or attachment, the cut lies at the object's origin.
    const auto bones = slot < 0 ? nullptr : data.FindAttachment(slot, name);
    return GetTransform()->ToWorld(bones ? Vector3(bones->x, bones->y) : Vector3());
}

void MaskBase::RemoveDecals()
{
    for (const Ref<Decal>& decal : std::exchange(currentDecals, {}))
        if (decal)
        {
            Forget(decal);
            decal->Owner()->Destroy();
        }
    // Also brings back the slots that a cut hid.
    FadeIn();
}

// ---- Hiding the part ----

void MaskBase::Hide(Slot* slot)
{
    // An attachment that is already transparent must not be stored again: FadeIn restores in
    // order, so the later entry would make it transparent once more.
    if (!slot || !slot->attachment || slot->attachment->color == Color::Clear())
        return;
    currentHideAttachments.emplace_back(slot->attachment, std::exchange(slot->attachment->color, Color::Clear()));
}

void MaskBase::FadeOut()
{
    const Slot* own = CachedMaskSkeleton()->CachedSlot();
    if (!own)
        return;
    Skeleton& skeleton = CachedMaskSkeleton()->skeletonAnimation->GetSkeleton();
    // Slots with the prefix stay visible here, even on the same bone, unless additionalFadeSlots
    // names them.
    for (Slot& slot : skeleton.Slots())
        if (slot.bone == own->bone && !slot.data->name.starts_with(MaskManager::skeletonSlotPrefix))
            Hide(&slot);
    for (const std::string& name : additionalFadeSlots)
        Hide(skeleton.FindSlot(name));
}

void MaskBase::FadeIn()
{
    for (const auto& [attachment, color] : std::exchange(currentHideAttachments, {}))
        attachment->color = color;
}
