#pragma once

#include "core/CollisionInfo.h"
#include "engine/Component.h"

class MaskBase;
class SkeletonAnimation;

ENUM(BloodType, Blood, Oil, Slime) // of people, robots and creatures

// Paints wounds on a fighter. Ordinary hits leave none while GlobalSettings::AllowBodyCut is off; finishing scenes ask
// for them directly.
class MaskManager : public Component
{
public:
    static constexpr std::string_view skeletonSlotPrefix =
        "skeleton_"; // slots that show bones: a cut goes through there

    // On a fighter's template, when its parts already hang on the skeleton. `look` is its skin: "fighters/31".
    static MaskManager* AddTo(SceneObject* character, SkeletonAnimation* skeleton, const std::string& look);

    void OnDestroy() override;

    void ApplyDamage(const CollisionInfo& info); // cuts the part if the blow was hard enough
    void ApplyDamage(const CollisionInfo& info, bool withCut);

    MaskBase* GetMask(std::string_view slotName) const; // none if no part has that name
    void AddDecal(MaskBase* onMask, DecalType type, Vector2 position);
    void AddCutDecal(MaskBase* onMask, Vector2 position, Vector2 direction);
    std::vector<MaskBase*> CurrentMasks() const;

    std::string BloodEffect() const { return "effects/" + std::string(EnumName(blood)); } // where a blade goes in

    // Template values
    float collisionForceCut = 1200; // only a stronger blow cuts
    BloodType blood{};

private:
    static Vector2 ClosestPoint(const CollisionInfo& info);

    REFLECT(MaskManager, collisionForceCut, blood)
};
