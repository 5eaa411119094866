#include "duel/LastThrow.h"

#include "duel/ArrowDragger.h"
#include "duel/Level.h"
#include "duel/Mode.h"
#include "duel/Suspense.h"
#include "engine/Clock.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityBase.h"
#include "fatalities/FatalityManager.h"
#include "fighters/Character.h"
#include "fighters/Voice.h"
#include "progression/StatisticsManager.h"
#include "screens/TutorialManager.h"
#include "weapons/WeaponGeneral.h"

#include <cmath>

// Gently steers a new player's last throw to the target if it comes close, so that the player sees a finishing scene.
// This doesn't change who wins, since the target also falls after a miss.
static void LeadHome(const Level& level, const Character& target)
{
    constexpr float reach = 340, share = 0.07f, longestLead = 1.2f; // units; share corrected per step; seconds
    WeaponGeneral* weapon = level.CurrentWeapon();
    const bool isNew =
        StatisticsManager::Instance()->MathesCount() < TutorialManager::Instance()->MatchesWithLowHealthEnemies();
    if (!isNew || level.Mode().opponent != Opponent::Computer || level.ActiveCharacter()->IsAI() || !weapon ||
        !weapon->IsFlying() || !level.IsWeaponReleased())
        return;
    RigidBody* body = weapon->IsPhysical() ? weapon->CachedRigidbody() : nullptr;
    Vector3 velocity = body ? body->Velocity() : weapon->Velocity();
    const float gravity = body ? -Physics::gravity.y : weapon->Gravity();
    const Vector3 way = target.BodyTransform()->Position() - weapon->GetTransform()->Position();
    const float root = velocity.y * velocity.y - 2 * gravity * way.y;
    const float time =
        root > 0 && gravity > 0 ? (velocity.y + std::sqrt(root)) / gravity : 0; // until it falls to the target's height
    const float error = way.x - velocity.x * time;
    if (time < Clock::fixedStep || time > longestLead || std::abs(error) > reach)
        return;
    velocity.x += error / time * share;
    if (body)
        body->SetVelocity(velocity);
    else
        weapon->SetVelocity(velocity);
}

void LastThrow::OnFixedStep()
{
    const auto* level = Owner()->Get<Level>();
    const Character* target = level->InactiveViveze();
    const FatalityBase* scene =
        target && target->FatalityManager() ? target->FatalityManager()->ActiveFatality() : nullptr;
    const bool isDecisive = target && target->IsFinishHim() && !scene && !level->IsLevelFinished();
    if (isDecisive)
        LeadHome(*level, *target);
    const bool isAiming = isDecisive && level->GetArrowDragger() && level->GetArrowDragger()->IsPlayerDragging();
    auto* suspense = Owner()->Get<Suspense>();
    auto music = isDecisive || level->IsLevelFinished() ? Suspense::Music::Quiet : Suspense::Music::Full;
    if (scene && scene->HasMusic())
        music = Suspense::Music::Silent;
    suspense->Update(music, isAiming, Clock::fixedStep);
    if (!level->Mode().IsOnline()) // online, the clocks of both devices must agree
        suspense->SetIsTimeSlow(isDecisive && IsOnLastWay(*level, *target));
}

// Whether the weapon is near the target and still approaching.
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
    spared->GetLevel()->DecideAgainst(spared);
    auto* self = spared->GetLevel()->Owner()->Get<LastThrow>();
    if (self && !spared->IsSuicide() && !spared->RootRigidBody())
        self->Collapse(spared);
    else
        spared->KillCharacter();
}

Routine LastThrow::Collapse(Ref<Character> spared)
{
    constexpr float sigh = 0.55f, fall = 1.65f, mix = 0.2f; // seconds
    spared->GetLevel()->GetCameraController()->RemoveBlur(); // the view was darkened before the throw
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
