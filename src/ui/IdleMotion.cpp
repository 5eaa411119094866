#include "ui/IdleMotion.h"

#include "engine/Clock.h"
#include "engine/Transform.h"

#include <numbers>

REFLECT_FIELDS(IdleMotion, turnSpeed, bobHeight, bobTime, hopHeight, hopTime, hopEvery, swayWidth, swelling, swellTime,
               swellEvery)

constexpr float halfTurn = std::numbers::pi_v<float>;

void IdleMotion::OnCreate()
{
    place = GetTransform()->LocalPosition();
    scale = GetTransform()->LocalScale();
}

// Goes up to 1 and back to 0, then rests.
static float Beat(float time, float duration, float every)
{
    const float share = std::fmod(time, every) / duration;
    return share < 1 ? std::sin(halfTurn * share) : 0;
}

void IdleMotion::OnFrame()
{
    time += Clock::UnscaledDeltaTime();
    if (turnSpeed != 0)
        GetTransform()->SetLocalEuler({0, 0, -turnSpeed * time});
    if (hopHeight != 0)
        GetTransform()->SetLocalPosition(place + Vector3{0, hopHeight * Beat(time, hopTime, hopEvery)});
    if (bobHeight != 0)
        GetTransform()->SetLocalPosition(place + Vector3{0, bobHeight * std::sin(2 * halfTurn * time / bobTime)});
    if (swayWidth != 0)
        GetTransform()->SetLocalPosition(place + Vector3{swayWidth * std::sin(2 * halfTurn * time / bobTime), 0});
    if (swelling == 0)
        return;
    const float size = 1 + swelling * Beat(time, swellTime, swellEvery);
    GetTransform()->SetLocalScale({scale.x * size, scale.y * size, scale.z});
}
