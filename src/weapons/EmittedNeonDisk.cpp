#include "weapons/EmittedNeonDisk.h"

#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "fighters/Character.h"

#include <cmath>

static const NamedComponent<EmittedNeonDisk> ADDED;

void EmittedNeonDisk::Shoot()
{
    constexpr float blendDuration = 0.5f; // seconds
    SwayingWeapon::Shoot();
    cameraTarget = SceneObject::Create("CameraTarget", GetTransform());
    if (isTragetForCamera && level->IsTurnable())
        level->GetCameraController()->SetTarget(cameraTarget, {}, {}, blendDuration, true);
}

void EmittedNeonDisk::UpdateNonPhysicalWeapon(float deltaTime)
{
    if (!isFlying)
        return;
    velocity += AccelerationInStep(deltaTime);
    AdvanceCentre(deltaTime);
    Sway(isInverted ? -std::sin(currentAngle) : std::sin(currentAngle));
    const Vector3 way = Step();
    const auto hit = isCollideEnabled ? Sweep(way) : std::nullopt;
    if (!hit || !Meet(*hit, way))
    {
        FaceAlong(way);
        MoveTo(previousWavePosition);
    }
    cameraTarget->SetPosition(previousPosition);
}

std::optional<PhysicsHit> EmittedNeonDisk::Sweep(Vector3 way)
{
    const float radius = Colliders().front()->GetBounds().extents.x;
    return Physics::SphereCast(GetTransform()->Position(), radius, way, way.Length(), WhatItMeets());
}

bool EmittedNeonDisk::Meet(const PhysicsHit& hit, Vector3 way)
{
    if (hit.collider->IsTrigger())
    {
        Collect(*hit.collider);
        return false;
    }

    CollisionInfo info = HitOnWay(hit, way, Colliders().front()->GetBounds().extents.x);
    info.direction = velocity.Normalized();
    auto* character = hit.collider->Owner()->GetInParents<Character>();
    if (character && character->IsFinishHim())
    {
        Finish(character, info);
        SetCollidersEnabled(false); // a touch would stop the disk; Sweep still finds the other parts
        return false;
    }
    Collided(info);
    return true;
}

// A disk that stops at a fighter vanishes, since it would hang in the air.
ICollidable* EmittedNeonDisk::Collided(CollisionInfo& info)
{
    ICollidable* struck = SwayingWeapon::Collided(info);
    if (dynamic_cast<Character*>(struck))
    {
        Disabled(true);
        Vanish(info.position);
    }
    return struck;
}
