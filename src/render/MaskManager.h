#pragma once

#include "core/CollisionInfo.h"
#include "engine/Component.h"

class MaskBase;
class SkeletonAnimation;

ENUM(BloodType, Blood, Oil, Slime) // of people, robots and creatures

// Shows wounds on a fighter. ApplyDamage, unlike AddDecal, does nothing while GlobalSettings::AllowBodyCut is off.
class MaskManager : public Component
{
public:
    static constexpr std::string_view skeletonSlotPrefix =
        "skeleton_"; // slots that show a part's bones; cuts are placed at them

    // Call it after adding the body parts to a fighter's template. `look` names the skin, such as "fighters/31".
    static MaskManager* AddTo(SceneObject* character, SkeletonAnimation* skeleton, const std::string& look);

    void OnDestroy() override;

    void ApplyDamage(const CollisionInfo& info); // adds a wound, and a cut if the blow is hard enough
    void ApplyDamage(const CollisionInfo& info, bool withCut);

    MaskBase* GetMask(std::string_view slotName) const; // none if no part has that name
    void AddDecal(MaskBase* onMask, DecalType type, Vector2 position);
    void AddCutDecal(MaskBase* onMask, Vector2 position, Vector2 direction);
    std::vector<MaskBase*> CurrentMasks() const;

    std::string BloodEffect() const { return "effects/" + std::string(EnumName(blood)); } // shown at a wound

    // Template values
    float collisionForceCut = 1200; // only a stronger blow cuts
    BloodType blood{};

private:
    static Vector2 ClosestPoint(const CollisionInfo& info);

    REFLECT(MaskManager, collisionForceCut, blood)
};
