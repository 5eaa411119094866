#include "fighters/LimbsOverGround.h"

#include "duel/Location.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "fighters/SkeletonRagdoll.h"

#include <algorithm>
#include <cmath>

void LimbsOverGround::Keep(SkeletonAnimation& figure, ::Location& location, float duration)
{
    auto* limbs = figure.Owner()->Add<LimbsOverGround>();
    limbs->figure = &figure;
    limbs->location = &location;
    figure.OnWorldUpdated += {limbs, &LimbsOverGround::SkeletonAnimation_OnWorldUpdated};
    limbs->EndAfter(duration);
}

Routine LimbsOverGround::EndAfter(float duration)
{
    co_await Seconds(duration);
    Destroy();
}

void LimbsOverGround::OnDestroy()
{
    if (figure)
        figure->OnWorldUpdated -= {this, &LimbsOverGround::SkeletonAnimation_OnWorldUpdated};
}

// Bends a limb so that its end rises to `endHeight` above the ground. The elbow or knee bends to the same side as
// before, unless it would then be in the ground.
static void Bend(Bone& upper, Bone& lower, Bone& end, float ground, float endHeight)
{
    constexpr float tolerance = 8; // units that an elbow or a knee may sink into the ground
    const Vector2 joint = upper.place.origin, middle = lower.place.origin, tip = end.place.origin;
    const float upperLength = (middle - joint).Length(), lowerLength = (tip - middle).Length();
    if (tip.y >= ground + endHeight || upperLength == 0 || lowerLength == 0)
        return;

    const Vector2 way = Vector2{tip.x, ground + endHeight} - joint;
    const float reach = std::clamp(way.Length(), std::abs(upperLength - lowerLength) + 1, upperLength + lowerLength);
    const float cosine =
        (upperLength * upperLength + reach * reach - lowerLength * lowerLength) / (2 * upperLength * reach);
    const float bend = std::acos(std::clamp(cosine, -1.0f, 1.0f)) * degreesPerRadian;
    const auto middleAt = [&](float side) { return joint + (way.Normalized() * upperLength).Rotated(side * bend); };
    const float side = Cross(tip - joint, middle - joint) < 0 ? -1 : 1;
    const Vector2 newMiddle = middleAt(side).y >= ground - tolerance ? middleAt(side) : middleAt(-side);
    const Vector2 newTip = joint + way.Normalized() * reach;

    const float upperTurn = DeltaAngle((middle - joint).Angle(), (newMiddle - joint).Angle());
    const float lowerTurn = DeltaAngle((tip - middle).Angle(), (newTip - newMiddle).Angle());
    upper.ikRotation += upperTurn;
    lower.ikRotation += lowerTurn - upperTurn;
    end.ikRotation -= lowerTurn; // a hand or a shoe keeps its direction
}

void LimbsOverGround::SkeletonAnimation_OnWorldUpdated(SkeletonAnimation* shown)
{
    constexpr float handHeight = 11, ankleHeight = 14; // units
    struct Limb
    {
        std::string_view upper, lower, end;
        float height;
    };
    constexpr Limb limbs[] = {{"arm_l", "forearm_l", "hand_l", handHeight},
                              {"arm_r", "forearm_r", "hand_r", handHeight},
                              {"thigh_l", "shin_l", "foot_l", ankleHeight},
                              {"thigh_r", "shin_r", "foot_r", ankleHeight}};
    const auto* ragdoll = Owner()->Get<SkeletonRagdoll>();
    if (!location || (ragdoll && ragdoll->IsActive())) // he has fallen again already
        return;
    Skeleton& skeleton = shown->GetSkeleton();
    for (const Limb& limb : limbs)
    {
        Bone *upper = skeleton.FindBone(limb.upper), *lower = skeleton.FindBone(limb.lower),
             *end = skeleton.FindBone(limb.end);
        if (!upper || !lower || !end)
            continue;
        Vector3 below = shown->GetTransform()->ToWorld({end->worldX, end->worldY});
        below.y = location->GetPositionOnFloor(below.x).y;
        Bend(*upper, *lower, *end, shown->GetTransform()->ToLocal(below).y, limb.height);
    }
}
