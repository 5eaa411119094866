#pragma once

#include "engine/Component.h"
#include "fighters/CollisionInfo.h"

class MaskBase;
class SkeletonAnimation;

// Paints wounds on a fighter. Ordinary hits leave none while GlobalSettings::AllowBodyCut is off; finishing scenes ask
// for them directly.
class MaskManager : public Component
{
public:
    // On a fighter's template, when its parts already hang on the skeleton.
    static MaskManager* AddTo(SceneObject* character, SkeletonAnimation* skeleton);

    void OnDestroy() override;

    void ApplyDamage(const CollisionInfo& info); // cuts the part if the blow was hard enough
    void ApplyDamage(const CollisionInfo& info, bool withCut);

    MaskBase* GetMask(std::string_view slotName) const; // none if no part has that name
    void AddDecal(MaskBase* onMask, DecalType type, Vector2 position);
    void AddCutDecal(MaskBase* onMask, Vector2 position, Vector2 direction);
    std::vector<MaskBase*> CurrentMasks() const;

    float collisionForceCut = 1200; // template value; only a stronger blow cuts

private:
    static Vector2 ClosestPoint(const CollisionInfo& info);

    REFLECT(MaskManager, collisionForceCut)
};
