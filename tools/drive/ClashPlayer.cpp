/*
 * Plays a whole match by repeating three steps: the target is set down near the shooter, a throw
 * is made, and taps are crowded around a randomly chosen moment of it. DuelPlayer does the waiting
 * between turns and gets AnswerPopup as a callback, so offers are dealt with there. TapAround
 * therefore stops as soon as a popup appears and leaves it to the next wait. The random choices
 * made here draw on `chance`.
 */
#include "ClashPlayer.h"

#include "Driver.h"
#include "WayFinder.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "engine/Clock.h"
#include "fighters/Character.h"
#include "meta_ui/MatchOfferPopup.h"
#include "ui/GUIPopupManager.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

static Level* CurrentLevel() { return LevelsManager::Instance()->CurrentLevel(); }

bool ClashPlayer::Play(float longest)
{
    const double end = Clock::UnscaledTime() + longest;
    const auto answer = [this] { return AnswerPopup(); };
    if (CurrentLevel())
        PutShooterAnywhere(*CurrentLevel());
    // Each wait gets just the seconds that are left, so several slow turns together still end at
    // `longest`.
    while (Clock::UnscaledTime() < end &&
           DuelPlayer::AwaitTurn(static_cast<float>(end - Clock::UnscaledTime()), answer))
    {
        PutTargetNear(*CurrentLevel());
        Throw();
        TapAround(static_cast<Moment>(chance.Int(0, static_cast<int32_t>(Moment::Count))));
    }
    // The loop can also end because time ran out or no turn came, so the match itself is asked for
    // the result.
    return DuelPlayer::IsMatchOver();
}

bool ClashPlayer::AnswerPopup()
{
    constexpr float hesitation = 0.6f; // seconds; an earlier touch is ignored
    // The cast gives null both without a popup and for a popup of another kind; either way the
    // general answer applies.
    const Ref offer = dynamic_cast<MatchOfferPopup*>(GUIPopupManager::Instance()->ActivePopup());
    if (!offer)
    {
        // Once the offer is gone, the next one gets a decision of its own.
        isAnswered = false;
        return WayFinder::AnswerPopup();
    }
    // Each offer is decided once. Without this mark, a later call would draw again, and an offer
    // meant to run out would soon be touched.
    if (std::exchange(isAnswered, true))
        return false;
    // Below 0.25 the offer is left alone, below 0.5 it is refused, otherwise it is accepted: 0.4
    // waits 0.6 seconds and then refuses.
    const float mood = chance.Unit();
    if (mood < 0.25f)
        return false; // its time runs out
    Driver::Run(hesitation);
    // Frames have passed during the hesitation, so the offer may have closed and must be checked
    // again before its buttons are searched.
    if (!offer || mood < 0.5f)
        return WayFinder::AnswerPopup(); // refuses
    for (const GUIButton* button : WayFinder::ButtonsOn(offer))
        if (button->colour == PartColour::Amber)
        {
            WayFinder::Touch(button);
            return true;
        }
    return false;
}

// ---- Where the fighters stand ----

static void Stand(Level& level, Character& fighter, float x)
{
    constexpr float margin = 20; // units from the ends of the world
    const LevelCameraSettings& world = level.CameraSettings();
    // In a world from -1000 to 1000, a wish for 1200 becomes 980. The height then follows from the
    // ground at that place.
    x = std::clamp(x, world.minX + margin, world.maxX - margin);
    fighter.UpdatePosition(level.Location()->GetPlaceToStand(x));
}

void ClashPlayer::PutShooterAnywhere(Level& level)
{
    if (!level.CharacterSecond())
        return; // in a hunt, the shooter's place belongs to the rules
    // With a world from -1000 to 1000 this draws from -1300 to 1300, and Stand pulls whatever lies
    // beyond 980 back to the margin.
    const float farthest = level.CameraSettings().maxX * 1.3f; // often at the end of the world
    Stand(level, *level.CharacterFirst(), chance.Range(-farthest, farthest));
    PutTargetNear(level);
}

void ClashPlayer::PutTargetNear(Level& level)
{
    constexpr float nearest = 120, farthest = 600; // units
    Character* target = level.InactiveViveze(); // none in a hunt
    if (!target)
        return;
    const float shooter = level.ActiveCharacter()->GetTransform()->Position().x;
    const auto way = [&] { return target->GetTransform()->Position().x - shooter; };
    float side = way() < 0 ? -1 : 1;
    // The first try keeps the target on his present side, and each further try changes sides. With
    // the shooter at 900 and the world's end at 1000, a draw of 300 to the right is held at 980,
    // only 80 away, so the left is tried next. The loop needs a world with room for `nearest` on
    // at least one side.
    do // a slope or the end of the world may bring him too near
    {
        Stand(level, *target, shooter + side * chance.Range(nearest, farthest));
        side = -side;
    } while (std::abs(way()) < nearest);
    target->SetIsFlipped(way() > 0);
}

// ---- Throws and taps ----

void ClashPlayer::Throw()
{
    // About seven throws in ten are left to `thrower`; the others go in any direction, so that
    // weapons also land where no player would aim.
    if (chance.Chance(0.7f))
        thrower.TakeTurn();
    else
        DuelPlayer::Throw(chance.Range(0, 360), chance.Range(0.2f, 1));
}

// True from `lead` seconds before the moment.
bool ClashPlayer::IsTime(Moment moment, float lead) const
{
    constexpr float bodyRadius = 60; // units
    const Level& level = *CurrentLevel();
    const Character* target = level.InactiveViveze();
    const WeaponGeneral* weapon = level.CurrentWeapon();
    const Vector3 place = weapon ? weapon->GetTransform()->Position() : Vector3();
    const Vector3 velocity = weapon ? weapon->Velocity() : Vector3();
    switch (moment)
    {
    case Moment::Release: return true;
    case Moment::NearTarget:
        // The radius grows by the way the weapon covers in `lead`: at 1000 units a second and 0.1
        // seconds, the moment begins 160 units from the body.
        return weapon && target &&
               (target->BodyTransform()->Position() - place).Length() < bodyRadius + velocity.Length() * lead;
    case Moment::Hit: return target && target->RootRigidBody();
    case Moment::NearGround:
        // Looks ahead along the vertical speed: 65 units above the floor, falling at 800 with a
        // lead of 0.05, the weapon is expected at 25, which is below the limit of 30.
        return weapon && place.y + velocity.y * lead < level.Location()->GetPositionOnFloor(place.x).y + bodyRadius / 2;
    default: return level.TurnActiveActions() == 0;
    }
}

void ClashPlayer::TapAround(Moment moment)
{
    constexpr float longestSwing = 3, longestFlight = 12; // seconds
    const float lead = chance.Range(0, 0.1f);
    const double start = Clock::UnscaledTime();
    // Both limits count from the same start, so the 12 seconds include the swing. They also end
    // the wait for a moment that doesn't come, such as a hit when the throw misses.
    const auto isOver = [&](float longest) {
        return DuelPlayer::IsMatchOver() || DuelPlayer::IsThrowAwaited() ||
               GUIPopupManager::Instance()->ActivePopup() || Clock::UnscaledTime() > start + longest;
    };
    while (!isOver(longestSwing) && !CurrentLevel()->IsWeaponReleased())
        Driver::AdvanceFrame();
    while (!isOver(longestFlight) && !IsTime(moment, lead))
        Driver::AdvanceFrame();
    // The state is checked before each tap, because the frames after the previous one may have
    // ended the match or opened a popup.
    for (int32_t taps = chance.Int(0, 5); taps > 0 && !isOver(longestFlight); taps--)
    {
        DuelPlayer::Tap();
        Driver::Run(chance.Range(0, 0.3f));
    }
}
