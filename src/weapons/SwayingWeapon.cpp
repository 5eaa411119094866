#include "weapons/SwayingWeapon.h"

#include "duel/PowerUp.h"
#include "engine/SceneObject.h"

#include <cmath>
#include <numbers>

REFLECT_FIELDS(SwayingWeapon, waveFrequency, waveAmplitude)

void SwayingWeapon::Shoot()
{
    WeaponGeneral::Shoot();
    previousWavePosition = previousPosition;
}

void SwayingWeapon::UpdateNonPhysicalWeapon(float deltaTime)
{
    if (!isFlying)
        return;
    velocity.y -= Gravity() * deltaTime;
    AdvanceCentre(deltaTime);
    Sway(std::cos(currentAngle));
    const Vector3 way = Step();
    if (SweepAndCollide(way))
        return;
    if (isRotateFromDirection)
        FaceAlong(way);
    MoveTo(previousWavePosition);
}

void SwayingWeapon::AdvanceCentre(float deltaTime)
{
    previousPosition += Vector3(velocity.x, velocity.y) * deltaTime;
    currentAngle += deltaTime * std::numbers::pi_v<float> * waveFrequency;
}

void SwayingWeapon::Sway(float share)
{
    const Vector2 flight = velocity.XY().Normalized();
    const Vector2 side = Vector2(-flight.y, flight.x) * (share * waveAmplitude);
    previousWavePosition = {previousPosition.x + side.x, previousPosition.y + side.y, previousWavePosition.z};
}

Vector3 SwayingWeapon::Step() const
{
    const Vector2 way = previousWavePosition.XY() - GetTransform()->Position().XY();
    return {way.x, way.y};
}

PhysicsQuery SwayingWeapon::WhatItMeets()
{
    return {.layers = Layer::MaskOf(Layer::Default) | Layer::MaskOf(Layer::Ground) | Layer::MaskOf(Layer::Character),
            .hitsTriggers = true, // such as power-ups
            .ignored = CachedRigidbody()};
}

std::optional<PhysicsHit> SwayingWeapon::Sweep(Vector3 way)
{
    const Bounds bounds = Colliders().front()->GetBounds();
    return Physics::BoxCast(GetTransform()->Position(), bounds.extents, way.XY().Angle(), way, way.Length(),
                            WhatItMeets());
}

CollisionInfo SwayingWeapon::HitOnWay(const PhysicsHit& hit, Vector3 way, float reach)
{
    const Vector3 shown = GetTransform()->Position(), toHit = hit.point - shown;
    previousPosition = shown + toHit.Normalized() * (toHit.Length() - reach);

    CollisionInfo info = HitThroughTrigger(Colliders().front(), hit.collider);
    info.position = hit.point;
    info.direction = way.Normalized();
    return info;
}

// Collecting a power-up doesn't stop the weapon.
bool SwayingWeapon::Collect(const Collider& met)
{
    auto* gift = met.Owner()->GetInParents<PowerUp>();
    if (gift)
        gift->Hit();
    return gift;
}

bool SwayingWeapon::SweepAndCollide(Vector3 way)
{
    const auto hit = isCollideEnabled ? Sweep(way) : std::nullopt;
    if (!hit || Collect(*hit->collider))
        return false;
    CollisionInfo info = HitOnWay(*hit, way, Colliders().front()->GetBounds().extents.x);
    Collided(info);
    return true;
}
