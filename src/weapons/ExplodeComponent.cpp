#include "weapons/ExplodeComponent.h"

#include "duel/CameraController.h"
#include "duel/Level.h"
#include "sound/AudioManager.h"
#include "weapons/Emission.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

void ExplodeComponent::Explode(WeaponGeneral* weapon, Level* level, bool withDestroy, bool withDisable,
                               bool isFatalityStartedWithDelay, float fatalityDelay)
{
    if (shakeDuration > 0)
        level->ShakeCamera(
            {.duration = shakeDuration, .amplitude = shakeAmplitude, .isRestoring = !level->CameraSettings().isMoving});
    if (auto* emission = Owner()->Get<Emission>())
        emission->EmitOnExplosion(weapon->GetTransform()->Position());
    AudioManager::PlayAudioWithKey(explosionSound);

    ExplosionInfo info = At(weapon);
    info.isFatalityStartedWithDelay = isFatalityStartedWithDelay;
    info.fatalityDelay = fatalityDelay;
    level->Explode(info);

    if (withDisable)
        weapon->Disabled(false);
    if (withDestroy)
        level->RemoveWeapon(weapon);
}

ExplosionInfo ExplodeComponent::At(const WeaponGeneral* weapon) const
{
    constexpr float forceUnit = 3e6f;
    return {.position = weapon->GetTransform()->Position(),
            .force = explodeForce * forceUnit,
            .minForce = minExplodeForce,
            .radius = explodeRadius,
            .damage = explodeDamage,
            .weaponType = weapon->WeaponType()};
}

float ExplodeComponent::AddExplodeForce(RigidBody* body, const ExplosionInfo& info)
{
    if (!body)
        return 0;
    const Vector3 way = body->WorldCentreOfMass() - info.position;
    const float reached = info.radius > 0 ? (info.radius - way.Length()) / info.radius : 0;
    const float share = std::max(reached, info.minForce);
    body->AddForce(way.Normalized() * (share * info.force * body->Mass() / 100));
    return share;
}

void ExplodeComponent::AddExplodeForceFromWeapon(RigidBody* body, WeaponGeneral* weapon)
{
    AddExplodeForce(body, At(weapon));
}
