#pragma once

#include "engine/Component.h"

enum class WeaponType : int32_t;
class SkeletonAnimation;
class Sprite;

// A weapon in the hand of a figure in a menu, behind the near arm. It is visible only while the figure plays an
// animation with a weapon.
class HeldWeapon : public Component
{
public:
    // Replaces the weapon that the figure held. The figure then uses three sorting orders: its own and the next two.
    static void GiveTo(SkeletonAnimation* figure, WeaponType weapon);

    void OnFrame() override;

    Transform* Tip() const { return tip; } // the far end of the weapon

private:
    bool IsArmed() const;

    Ref<SkeletonAnimation> figure;
    Ref<Sprite> picture;
    Ref<Transform> tip;
    float size = 1; // 0: put away

    REFLECT(HeldWeapon)
};
