#include "duel/LastThrow.h"

#include "duel/ArrowDragger.h"
#include "duel/Level.h"
#include "duel/Suspense.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "fighters/Character.h"
#include "fighters/Voice.h"
#include "weapons/WeaponGeneral.h"

void LastThrow::OnFixedStep()
{
    const auto* level = Owner()->Get<Level>();
    const Character* target = level->InactiveViveze();
    const bool isDecisive = target && target->IsFinishHim() && !level->IsLevelFinished();
    const bool isAiming = isDecisive && level->GetArrowDragger() && level->GetArrowDragger()->IsPlayerDragging();
    Owner()->Get<Suspense>()->Update(isDecisive, isAiming, Clock::fixedStep);
    if (!level->IsSeenOnTwoDevices()) // whose clocks must agree
        Suspense::SetIsTimeSlow(isDecisive && IsOnLastWay(*level, *target));
}

// Near him, and still coming.
bool LastThrow::IsOnLastWay(const Level& level, const Character& target)
{
    constexpr float slowDistance = 330; // units
    const WeaponGeneral* weapon = level.CurrentWeapon();
    if (!weapon || !level.IsWeaponReleased() || !weapon->IsFlying())
        return false;
    const Vector3 way = target.BodyTransform()->Position() - weapon->GetTransform()->Position();
    return way.XY().Length() < slowDistance && Dot(way, weapon->Velocity()) > 0;
}

void LastThrow::Miss(Character* spared)
{
    auto* self = spared->GetLevel()->Owner()->Get<LastThrow>();
    if (self && !spared->IsSuicide() && !spared->RootRigidBody())
        self->Collapse(spared);
    else
        spared->KillCharacter();
}

Routine LastThrow::Collapse(Ref<Character> spared)
{
    constexpr float sigh = 0.55f, fall = 1.65f, mix = 0.2f; // seconds
    spared->GetLevel()->GetCameraController()->RemoveBlur(); // it was dark while everybody waited
    AnimationState& state = spared->GetSkeletonAnimation()->State();
    if (const Animation* relief = spared->AnimationChache()->AnimationByName("last_relief"))
        state.SetAnimation(0, relief, false)->mixDuration = mix;
    co_await Seconds(sigh);
    if (spared)
        PlayVoice(spared->CharacterVoiceType(), "relief");
    co_await Seconds(fall - sigh);
    if (spared)
        spared->KillCharacter();
}
