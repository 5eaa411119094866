#pragma once

#include "engine/Skeleton.h"
#include "render/MaskedSkeleton.h"

// Lays pictures over a slot of a skeleton, and cuts others out of it. It stands on the object that follows the slot's
// bone, and the pictures right below it, so that they keep their place on the part however it moves.
class MaskSkeleton : public Component
{
public:
    static constexpr size_t MAX_MASKED = 2; // of each kind
    using Pictures = std::array<Ref<MaskedSkeleton>, MAX_MASKED>;

    static MaskSkeleton* CreateMask(SceneObject* part, SkeletonAnimation* skeleton, std::string_view slotName);

    void OnFirstFrame() override;
    void OnDisable() override; // the part looks untouched again

    // Beyond the limit nothing happens.
    void AddMaskedFill(MaskedSkeleton* picture) { Add(currentMaskedFill, picture); }
    void AddMaskedCut(MaskedSkeleton* picture) { Add(currentMaskedCut, picture); }
    void RemoveMaskedFill(MaskedSkeleton* picture) { Remove(currentMaskedFill, picture); }
    void RemoveMaskedCut(MaskedSkeleton* picture) { Remove(currentMaskedCut, picture); }

    void UpdateMask(); // after a picture has been moved on the part

    bool IsValid() const { return maskedAttachment != nullptr; }
    Slot* CachedSlot() const; // none: the skeleton has no such slot
    Bone* CachedBone() const { return CachedSlot() ? CachedSlot()->bone : nullptr; }
    Transform* CachedUtilityBoneTransform() const { return GetTransform(); } // follows the bone

    // Template values
    Ref<SkeletonAnimation> skeletonAnimation;
    std::string slotName;
    std::vector<Ref<MaskedSkeleton>> fixedMaskedFill, fixedMaskedCut; // there from the start

private:
    void Add(Pictures& pictures, MaskedSkeleton* picture);
    void Remove(Pictures& pictures, MaskedSkeleton* picture);
    void Validate();

    Pictures currentMaskedFill, currentMaskedCut;
    std::shared_ptr<Attachment> maskedAttachment; // the part's own picture, with a material of its own meanwhile

    REFLECT(MaskSkeleton, skeletonAnimation, slotName, fixedMaskedFill, fixedMaskedCut)
};
