#pragma once

#include "engine/Component.h"

enum class WeaponType : int32_t;
class SkeletonAnimation;
class Sprite;

// In the hand of a figure that menus show: between its body and the arm that holds it, as in a match. It is put away
// while the figure plays something that needs both hands.
class HeldWeapon : public Component
{
public:
    // The figure then takes three places in the order of drawing. What it held before is gone.
    static void GiveTo(SkeletonAnimation* figure, WeaponType weapon);

    void OnFrame() override;

    Transform* Tip() const { return tip; } // its far end

private:
    bool IsArmed() const;

    Ref<SkeletonAnimation> figure;
    Ref<Sprite> picture;
    Ref<Transform> tip;
    float size = 1; // 0: put away

    REFLECT(HeldWeapon)
};
