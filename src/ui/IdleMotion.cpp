#include "ui/IdleMotion.h"

#include "engine/Clock.h"
#include "engine/Transform.h"

#include <numbers>

constexpr float halfTurn = std::numbers::pi_v<float>;

void IdleMotion::OnCreate()
{
    place = GetTransform()->LocalPosition();
    scale = GetTransform()->LocalScale();
}

void IdleMotion::OnFrame()
{
    time += Clock::UnscaledDeltaTime();
    if (turnSpeed != 0)
        GetTransform()->SetLocalEuler({0, 0, -turnSpeed * time});
    if (bobHeight != 0)
        GetTransform()->SetLocalPosition(place + Vector3{0, bobHeight * std::sin(2 * halfTurn * time / bobTime)});
    if (swelling == 0)
        return;
    const float share = std::fmod(time, swellEvery) / swellTime;
    const float size = share < 1 ? 1 + swelling * std::sin(halfTurn * share) : 1;
    GetTransform()->SetLocalScale({scale.x * size, scale.y * size, scale.z});
}
