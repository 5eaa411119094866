#include "duel/MissAnswer.h"

#include "core/LocalisationManager.h"
#include "core/Scheduler.h"
#include "duel/Level.h"
#include "duel/RisingText.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "fighters/Character.h"
#include "fighters/Voice.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>
#include <utility>

static constexpr std::string_view relief = "relief", laugh = "laugh", taunt = "taunt";

// The reaction that the fighter is playing now; none if he plays another animation.
static const TrackEntry* AnswerOf(const Character& fighter)
{
    const TrackEntry* current = fighter.GetSkeletonAnimation()->State().Current(0);
    const auto isShown = [current](std::string_view answer) { return current && current->animation->name == answer; };
    return isShown(relief) || isShown(laugh) || isShown(taunt) ? current : nullptr;
}

void MissAnswer::OnFixedStep()
{
    auto* level = Owner()->Get<Level>();
    Character* target = level->InactiveViveze();
    if (target && AnswerOf(*target) && TimeLeft(*target) == 0)
        target->PlayIdleAnimation(); // needed in the tutorial, where the shooter may throw again
    if (!target || !level->IsWeaponReleased() || level->IsMultiplayerSecondaryPlayer())
    {
        healthBefore = target ? target->Health() : 0; // not later, since a throw from nearby hits at once
        isAnswered = false;
        return;
    }
    if (const WeaponGeneral* weapon = level->CurrentWeapon())
        weaponPlace = weapon->GetTransform()->Position();
    if (!IsThrowOver(*level) || std::exchange(isAnswered, true))
        return;
    // Waits a moment, since the hit may still cause an explosion.
    Scheduler::Instance()->CallMethodWithDelay(this, [this] { AnswerUnlessThrowGoesOn(); }, 0);
}

bool MissAnswer::IsThrowOver(const Level& level)
{
    const WeaponGeneral* weapon = level.CurrentWeapon(); // none once the weapon has been removed
    return level.TurnActiveActions() == 0 && !(weapon && weapon->IsFlying());
}

void MissAnswer::AnswerUnlessThrowGoesOn()
{
    auto* level = Owner()->Get<Level>();
    Character* target = level->InactiveViveze();
    isAnswered = IsThrowOver(*level);
    if (!isAnswered || !target || !level->IsWeaponReleased() || level->IsLevelFinished())
        return;
    if (!target->IsFinishHim() && target->Health() >= healthBefore && !target->RootRigidBody() &&
        !level->ActiveCharacter()->RootRigidBody())
        Give(*level, *target);
}

void MissAnswer::Give(Level& level, Character& target)
{
    constexpr float nearMiss = 190, textHeight = 330; // units
    constexpr float mix = 0.15f, longest = 1.1f, blendDuration = 1; // seconds; short, as the target's turn may follow
    const Vector3 feet = target.GetTransform()->Position();
    const bool wasClose = (weaponPlace - feet).XY().Length() < nearMiss;
    const std::string_view answer = wasClose ? relief : Random::Looks.Chance(0.6f) ? laugh : taunt;
    if (const Animation* animation = target.AnimationChache()->AnimationByName(answer))
    {
        TrackEntry* entry = target.GetSkeletonAnimation()->State().SetAnimation(0, animation, false);
        entry->mixDuration = mix;
        entry->endTime = std::min(entry->endTime, longest);
    }
    if (answer != taunt)
        PlayVoice(target.CharacterVoiceType(), answer);
    if (wasClose)
        RisingText::Show(level.FXsTransform(), feet + Vector3(0, textHeight, 0),
                         LocalisationManager::GetTextByKey("ui.game.near_miss"), Color::FromHex(0xffd35a));
    level.UnfollowWeaponWithVelocity({}, blendDuration);
}

float MissAnswer::TimeLeft(const Character& fighter)
{
    const TrackEntry* answer = AnswerOf(fighter);
    return answer ? std::max(answer->endTime - answer->time, 0.0f) : 0;
}
