#pragma once

#include "engine/Skeleton.h"
#include "render/MaskedSkeleton.h"

// Draws pictures over the picture of a skeleton's slot, or cuts their shapes out of it. This component is on the object
// that follows the slot's bone. The pictures are on direct children of that object, so they move with the part.
class MaskSkeleton : public Component
{
public:
    static constexpr size_t MAX_MASKED = 2; // limit for each kind: fills and cuts
    using Pictures = std::array<Ref<MaskedSkeleton>, MAX_MASKED>;

    static MaskSkeleton* CreateMask(SceneObject* part, SkeletonAnimation* skeleton, std::string_view slotName);

    void OnFirstFrame() override;
    void OnDisable() override; // the part looks untouched again

    // Pictures beyond MAX_MASKED are ignored.
    void AddMaskedFill(MaskedSkeleton* picture) { Add(currentMaskedFill, picture); }
    void AddMaskedCut(MaskedSkeleton* picture) { Add(currentMaskedCut, picture); }
    void RemoveMaskedFill(MaskedSkeleton* picture) { Remove(currentMaskedFill, picture); }
    void RemoveMaskedCut(MaskedSkeleton* picture) { Remove(currentMaskedCut, picture); }

    void UpdateMask(); // call it after moving a picture on the part

    bool IsValid() const { return maskedAttachment != nullptr; }
    Slot* CachedSlot() const; // may be none
    Bone* CachedBone() const { return CachedSlot() ? CachedSlot()->bone : nullptr; }
    Transform* CachedUtilityBoneTransform() const { return GetTransform(); } // follows the bone

    // Template values
    Ref<SkeletonAnimation> skeletonAnimation;
    std::string slotName;
    std::vector<Ref<MaskedSkeleton>> fixedMaskedFill, fixedMaskedCut; // added in the first frame

private:
    void Add(Pictures& pictures, MaskedSkeleton* picture);
    void Remove(Pictures& pictures, MaskedSkeleton* picture);
    void Validate();

    Pictures currentMaskedFill, currentMaskedCut;
    std::shared_ptr<Attachment> maskedAttachment; // the slot's picture, while it has a material of its own

    REFLECT(MaskSkeleton, skeletonAnimation, slotName, fixedMaskedFill, fixedMaskedCut)
};
