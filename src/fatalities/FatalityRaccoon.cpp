#include "fatalities/FatalityRaccoon.h"

#include "engine/SceneObject.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/SpringLift.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"
#include "weapons/ExplodeComponent.h"
#include "weapons/Raccoon.h"

static const NamedComponent<FatalityRaccoon> named;

void FatalityRaccoon::OnEnable()
{
    ListenWhileEnabled(Raccoon::OnRaccoonExplode, &FatalityRaccoon::Raccoon_OnRaccoonExplode);
}

void FatalityRaccoon::StartFatality(const CollisionInfo& infoCollision)
{
    auto* weapon = infoCollision.collider ? infoCollision.collider->Owner()->GetInParents<Raccoon>() : nullptr;
    if (!weapon)
        return;
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    raccoon = weapon;
    for (Collider* collider : raccoon->Colliders())
        if (collider)
            collider->SetSolid(false);
    raccoon->CachedRigidbody()->SetKinematic(true);
    const Vector3 turn = raccoon->GetTransform()->LocalEuler();
    raccoon->GetTransform()->SetLocalEuler({turn.x, turn.y, 0});
    isNeedForceRaccoonPosition = true;
    CarryOff();
}

Routine FatalityRaccoon::CarryOff()
{
    co_await Seconds(preFatalityAnimationDelay);
    if (raccoon)
        raccoon->EnablePreFatalityAnimation();
    co_await Seconds(fatalityAnimationDelay - preFatalityAnimationDelay);
    if (!raccoon)
        co_return;
    isNeedForceRaccoonPosition = false;
    raccoon->EnableFatalityAnimation();
    lift = SpringLift::Hang(Victim(), GetTransform(), {springOffsetValue, 0, 0},
                            {raccoon->SpringJointRoot(), raccoon->SpringJointSecondRoot()});
}

// The bang is the raccoon's; if that is gone, or has done its work, time ends the scene.
void FatalityRaccoon::UpdateFatality(float deltaTime)
{
    if (!raccoon || hasExploded)
        FatalityBase::UpdateFatality(deltaTime);
    else if (isNeedForceRaccoonPosition && startFatalityUtilityBone)
        raccoon->GetTransform()->SetPosition(startFatalityUtilityBone->GetTransform()->Position());
}

void FatalityRaccoon::Raccoon_OnRaccoonExplode()
{
    constexpr float afterthought = 2; // seconds
    if (CachedManager()->ActiveFatality() != this || hasExploded)
        return;
    hasExploded = true;
    currentTime = afterthought;
    if (lift)
        lift->Owner()->Destroy();
    ExplodeCharacter(true);
    ApplyFatalityEffects();
    AudioManager::PlayAudioWithKey("raccoon_fatality_explode");
    Shake(0.4f, 10);
    ShowStars();
}

void FatalityRaccoon::StopFatality()
{
    FatalityBase::StopFatality();
    if (lift)
        lift->Owner()->Destroy();
}
