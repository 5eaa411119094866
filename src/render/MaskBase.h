#pragma once

#include "engine/Skeleton.h"
#include "render/Decal.h"

class MaskManager;
class MaskSkeleton;

// Manages the wounds and cuts on one body part. It belongs on the object of the part's MaskSkeleton.
class MaskBase : public Component
{
public:
    static constexpr size_t MAX_DECALS = 3;

    // Adds a random mark of this type that hasn't been used on this part yet. Does nothing if none is left.
    void AddDecal(DecalType type, Vector2 position);
    void AddDecal(const Decal* prefab, Vector2 position);
    void AddCutDecal(Vector2 position, Vector2 direction); // the second cut makes the part disappear
    void AddCutDecal(const Decal* prefab, Vector2 position, Vector2 direction);
    void RemoveDecals();
    void FadeOut();
    void FadeIn();

    MaskSkeleton* CachedMaskSkeleton() const;
    Transform* CachedUtilityBone() const { return GetTransform(); } // follows the part's bone
    Collider* CachedMaskCollider() const; // the collider that weapons hit; may be none
    const std::string& SlotName() const;

    // Template values
    std::vector<Ref<Decal>> prefabsDecal, prefabsCutDecal;
    Ref<SceneObject> fxMeatDrop; // blood effect of a cut; may be none
    std::vector<std::string> additionalCutSlots, additionalFadeSlots; // hidden by a cut; hidden with the part

private:
    const Decal* RandomDecal(const std::vector<Ref<Decal>>& prefabs, DecalType type);
    void PrepareAddDecal();
    void Wear(const Decal* prefab, Vector3 position);
    void Forget(Decal* decal);
    void Hide(Slot* slot);
    Vector3 CutPlace() const;

    std::vector<Ref<Decal>> prefabInstantiate; // templates already used on this part
    std::vector<Ref<Decal>> currentDecals; // the oldest first
    std::vector<std::pair<std::shared_ptr<Attachment>, Color>> currentHideAttachments; // with their original colours

    REFLECT(MaskBase, prefabsDecal, prefabsCutDecal, fxMeatDrop, additionalCutSlots, additionalFadeSlots)
};
