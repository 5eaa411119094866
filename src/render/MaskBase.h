#pragma once

#include "engine/Skeleton.h"
#include "render/Decal.h"

class MaskManager;
class MaskSkeleton;

// The marks of one body part. It stands beside the part's MaskSkeleton.
class MaskBase : public Component
{
public:
    static constexpr size_t MAX_DECALS = 3;

    // Of a random template that this part hasn't worn yet; when there is none left, nothing happens.
    void AddDecal(DecalType type, Vector2 position);
    void AddDecal(const Decal* prefab, Vector2 position);
    void AddCutDecal(Vector2 position, Vector2 direction); // the second cut makes the part disappear
    void AddCutDecal(const Decal* prefab, Vector2 position, Vector2 direction);
    void RemoveDecals();
    void FadeOut();
    void FadeIn();

    MaskSkeleton* CachedMaskSkeleton() const;
    Transform* CachedUtilityBone() const { return GetTransform(); } // follows the part's bone
    Collider* CachedMaskCollider() const; // what weapons hit of the part; may be none
    const std::string& SlotName() const;

    // Template values
    std::vector<Ref<Decal>> prefabsDecal, prefabsCutDecal;
    Ref<SceneObject> fxMeatDrop; // what flies off at a cut; may be none
    std::vector<std::string> additionalCutSlots, additionalFadeSlots; // vanish with a cut, with the part

private:
    const Decal* RandomDecal(const std::vector<Ref<Decal>>& prefabs, DecalType type);
    void PrepareAddDecal();
    void Wear(const Decal* prefab, Vector3 position);
    void Forget(Decal* decal);
    void Hide(Slot* slot);
    Vector3 CutPlace() const;

    std::vector<Ref<Decal>> prefabInstantiate; // worn before
    std::vector<Ref<Decal>> currentDecals; // the oldest first
    std::vector<std::pair<std::shared_ptr<Attachment>, Color>> currentHideAttachments; // with their own colours

    REFLECT(MaskBase, prefabsDecal, prefabsCutDecal, fxMeatDrop, additionalCutSlots, additionalFadeSlots)
};
