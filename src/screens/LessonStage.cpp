#include "screens/LessonStage.h"

#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "engine/Scene.h"
#include "engine/Table.h"
#include "fighters/GUICharacter.h"
#include "fighters/GUIEffectCreator.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "session/ObjectsSpawner.h"
#include "ui/InterfaceParts.h"

#include <algorithm>
#include <cmath>
#include <numbers>

// Pixels from the middle of the stage
constexpr Vector2 shooterPlace{-266, -158}, victimPlace{352, -158};
constexpr Vector2 pullStart{130, 18}, pullEnd{-31, -52}, tapPlace{-11, -23};
constexpr Vector2 awayFromTap{20, -20};
constexpr Vector2 chest{340, -30}, appleOnHead{352, 92};
constexpr float wayHeight = 150; // of the weapon's way over the straight line
constexpr float fighterScale = 0.87f;
constexpr int32_t mostPieces = 5;
constexpr float pieceTime = 0.4f; // seconds from the weapon to the victim

// ---- What is on it ----

LessonStage* LessonStage::AddTo(const InterfaceParts& panel)
{
    constexpr ScreenPlace place{151, 80, 834, 422};
    InterfaceParts ui = InterfaceParts(panel).Group(place, "Stage");
    auto* stage = ui.Add<LessonStage>();
    const auto add = [&](std::string_view region, Vector2 at, float scale = 1) {
        FlatSprite* sprite = ui.Picture(place.wide.Centre(), region, scale);
        sprite->GetTransform()->SetLocalPosition(at);
        return sprite;
    };
    add("popup/meadow", {-464, 227}, 0.995f); // its upper left corner

    // A fighter's pieces lie between its shadow and what comes next.
    stage->shooterFeet = add("effect/shadow", shooterPlace)->GetTransform();
    stage->victimFeet = add("effect/shadow", victimPlace)->GetTransform();
    for (int i = 0; i < 7; i++)
    {
        FlatSprite* dot = add("ui/aim-dot", {}, 0.75f);
        dot->color = Color::FromHex(0xffe27a);
        stage->dots.emplace_back(dot);
    }
    for (int i = 0; i < mostPieces; i++)
        stage->pieces.emplace_back(add("ui/aim-dot", {}));
    stage->weapon = add("ui/aim-dot", {});
    stage->apple = add("fruit/Apple", appleOnHead);
    stage->effect = add("effect/hit", chest);
    for (int i = 0; i < 4; i++)
    {
        FlatSprite* dash = add("ui/dash", Lerp(pullStart, pullEnd, (static_cast<float>(i) + 0.5f) / 4));
        const Vector2 way = pullEnd - pullStart;
        dash->GetTransform()->SetLocalEuler({0, 0, std::atan2(way.y, way.x) * degreesPerRadian});
        stage->dashes.emplace_back(dash);
    }
    stage->press = add("ui/press", {});
    stage->tap = add("ui/tap", tapPlace);
    stage->hand = add("ui/hand", {});
    const Vector2 soil{place.wide.Centre().x, place.wide.MaxY() - 22}; // below the fighters' feet
    stage->words = ui.Text(soil, 25, "", {.width = place.wide.width - 60});
    return stage;
}

const Lesson* LessonStage::Find(TutorialType type, WeaponType weapon)
{
    if (type == TutorialType::None)
        type = TutorialType::Aiming;
    const Lesson* found = nullptr;
    for (const Lesson& lesson : Table<Lesson>::Get("lessons.json"))
        if (lesson.type == type && (lesson.weapon == weapon || (!found && lesson.weapon == WeaponType::None)))
            found = &lesson;
    return found;
}

void LessonStage::SetFighter(Ref<SkeletonAnimation>& fighter, Transform* feet, CharacterNameType type)
{
    if (fighter)
        fighter->Owner()->Destroy();
    ObjectsSpawner* spawner = LevelsManager::Instance()->ObjectsSpawner();
    SceneObject* place = SceneObject::Create("Fighter", GetTransform());
    place->SetLocalPosition(feet->LocalPosition() + Vector3{0, 0, -1});
    place->SetLocalScale({fighterScale, fighterScale, 1});
    fighter = spawner->GetGUICharacter(type)->AddCharacterAnimation(GUICharacter::DefaultAvatar(), place);
    fighter->sortingOrder = feet->Object()->Get<FlatSprite>()->sortingOrder;
    if (auto* glow = fighter->Owner()->Get<GUIEffectCreator>())
        glow->SetEnabled(false); // it would hide what the lesson shows
}

void LessonStage::Load(const Lesson& newLesson, const LessonCast& newCast)
{
    Stop();
    lesson = newLesson;
    cast = newCast;
    targetPlace = cast.isAtApple ? appleOnHead : chest;
    effect->GetTransform()->SetLocalPosition(targetPlace);
    ReleaseWeapon(); // the last shooter may still hold it, and goes
    SetFighter(shooter, shooterFeet, cast.shooter);
    SetFighter(victim, victimFeet, cast.victim);
    shooter->SplitAt("weapon", weapon->sortingOrder + 1);
    weaponHand = SceneObject::Create("Hand", shooter->GetTransform());
    weaponHand->Object()->Add<BoneFollower>()->Follow(shooter, cast.isShotWithBow ? "arrow" : "weapon");

    const std::string picture = "weapon/" + std::to_string(static_cast<int32_t>(cast.weapon));
    weapon->SetSprite(InterfaceParts::AtlasOf(picture), picture);
    if (!lesson.piece.empty())
        for (FlatSprite* piece : pieces)
            piece->SetSprite(InterfaceParts::AtlasOf(lesson.piece), lesson.piece);
    words->SetText(cast.words);
    effect->SetSprite(InterfaceParts::AtlasOf(lesson.effect), lesson.effect);
    Begin();
}

// ---- What is shown ----

static void SetShown(const std::vector<Ref<FlatSprite>>& sprites, float share)
{
    const auto count = static_cast<size_t>(share * static_cast<float>(sprites.size()) + 0.5f);
    for (size_t i = 0; i < sprites.size(); i++)
        sprites[i]->Owner()->SetActive(i < count);
}

void LessonStage::Begin()
{
    SetShown(pieces, 0);
    SetShown(dots, 0);
    SetShown(dashes, 0);
    apple->Owner()->SetActive(cast.isAtApple);
    for (FlatSprite* hidden : {hand.Get(), press.Get(), tap.Get(), effect.Get()})
        hidden->Owner()->SetActive(false);
    shooter->State().SetAnimation(0, "idle_armed", true);
    TurnVictim(0, 0);
    victim->State().SetAnimation(0, "idle", true);
    TakeWeapon();
}

void LessonStage::Aim() { shooter->State().SetAnimation(0, cast.isShotWithBow ? "bow_draw" : "grenade_draw", false); }

void LessonStage::TakeWeapon()
{
    weapon->Owner()->SetActive(true);
    weapon->GetTransform()->SetParent(weaponHand, false);
    weapon->GetTransform()->SetLocalScale(Vector3::One());
    weapon->GetTransform()->SetLocalPosition(cast.grip.Rotated(cast.gripAngle));
    weapon->GetTransform()->SetLocalEuler({0, 0, cast.gripAngle});
}

void LessonStage::ReleaseWeapon()
{
    weapon->GetTransform()->SetParent(GetTransform(), true);
    weaponStart = weapon->GetTransform()->LocalPosition().XY();
    weaponStartAngle = weapon->GetTransform()->LocalEuler().z;
}

Vector2 LessonStage::OnItsWay(float share) const
{
    return Lerp(weaponStart, targetPlace, share) + Vector2{0, wayHeight * 4 * share * (1 - share)};
}

void LessonStage::ShowHand(Vector2 place, bool isPressing)
{
    constexpr float pressedSize = 0.9f;
    const float size = isPressing ? pressedSize : 1;
    hand->Owner()->SetActive(true);
    hand->GetTransform()->SetLocalPosition(place);
    hand->GetTransform()->SetLocalScale({size, size, 1});
    press->Owner()->SetActive(isPressing);
    press->GetTransform()->SetLocalPosition(place);
}

void LessonStage::Play()
{
    Stop();
    playing = Perform();
}

Routine LessonStage::During(float seconds, std::function<void(float)> show)
{
    for (float passed = 0; passed < seconds; passed += Clock::UnscaledDeltaTime() * tutorialAnimationTimeScale)
    {
        show(passed / seconds);
        co_await NextFrame();
    }
    show(1);
}

static void Wait(float) {}

Routine LessonStage::Perform()
{
    for (;;)
    {
        Begin();
        if (lesson.move == LessonMove::Throw)
            co_await ShowHowToThrow();
        else
            co_await ShowHowToTap();
        OnShown();
        co_await During(0.6f, Wait);
    }
}

Routine LessonStage::ShowHowToThrow()
{
    ShowHand(pullStart, false);
    co_await During(0.35f, Wait);
    ShowHand(pullStart, true);
    co_await During(0.15f, Wait);

    Aim();
    weaponStart = shooterPlace + Vector2{90, 190};
    for (size_t i = 0; i < dots.size(); i++)
        dots[i]->GetTransform()->SetLocalPosition(
            OnItsWay(static_cast<float>(i + 1) / static_cast<float>(dots.size() + 1)));
    co_await During(1, [this](float share) {
        const float eased = share * share * (3 - 2 * share);
        ShowHand(Lerp(pullStart, pullEnd, eased), true);
        SetShown(dashes, eased);
        SetShown(dots, eased);
    });
    victim->State().SetAnimation(0, "scare", true);
    co_await During(0.3f, Wait);

    ShowHand(pullEnd, false);
    SetShown(dashes, 0);
    co_await Throw(1);
    co_await Strike();
}

Routine LessonStage::ShowHowToTap()
{
    constexpr float overVictim = 0.88f, highOverVictim = 0.7f, halfway = 0.55f;
    const bool isFromAbove = lesson.move == LessonMove::Dive || lesson.move == LessonMove::Hover;
    co_await During(0.3f, Wait);
    Aim();
    co_await During(0.5f, Wait);
    ShowHand(tapPlace + awayFromTap, false);
    co_await Throw(isFromAbove                                                          ? overVictim
                   : lesson.move == LessonMove::Rain || lesson.move == LessonMove::Halt ? highOverVictim
                                                                                        : halfway);
    co_await Tap();
    co_await ShowPower();
    co_await Strike();
}

// Everything else waits for it.
Routine LessonStage::Tap()
{
    ShowHand(tapPlace, true);
    tap->Owner()->SetActive(true);
    co_await During(0.25f, Wait);
    tap->Owner()->SetActive(false);
    ShowHand(tapPlace + awayFromTap, false);
}

Routine LessonStage::ShowPower()
{
    const Vector2 from = weapon->GetTransform()->LocalPosition().XY();
    const auto straightOn = [this, from](float share) {
        weapon->GetTransform()->SetLocalPosition(Lerp(from, chest, share * share));
    };
    switch (lesson.move)
    {
    case LessonMove::Split:
    case LessonMove::Fire:
    case LessonMove::Rain: co_await Scatter(); break;
    case LessonMove::Grab: co_await Whirl(); break;
    case LessonMove::Hover:
        co_await During(0.7f, [this](float share) {
            weapon->GetTransform()->SetLocalEuler({0, 0, -1080 * share});
            effect->Owner()->SetActive(share > 0.3f);
        });
        break;
    case LessonMove::Halt:
        co_await During(0.5f, [this, angle = weapon->GetTransform()->LocalEuler().z](float share) {
            const float size = 1 + 0.4f * share;
            weapon->GetTransform()->SetLocalEuler({0, 0, angle + DeltaAngle(angle, 0) * std::min(1.0f, 3 * share)});
            weapon->GetTransform()->SetLocalScale({size, size, 1});
        });
        break;
    case LessonMove::Burst:
        co_await During(0.5f, straightOn);
        weapon->Owner()->SetActive(false);
        break;
    default: co_await During(0.3f, straightOn); break;
    }
}

// Onto the victim: from where the weapon splits, ahead of it, or down from it, some with each tap.
Routine LessonStage::Scatter()
{
    weapon->Owner()->SetActive(lesson.move != LessonMove::Split);
    weaponAtTap = weapon->GetTransform()->LocalPosition().XY();
    pieceStarts.clear();
    sinceFirstTap = 0;
    const auto count = static_cast<size_t>(std::min(lesson.pieces, mostPieces));
    for (int32_t tapped = 1; tapped <= lesson.taps; tapped++)
    {
        if (tapped > 1)
            co_await Tap();
        pieceStarts.resize(count * static_cast<size_t>(tapped) / static_cast<size_t>(lesson.taps),
                           {weapon->GetTransform()->LocalPosition().XY(), sinceFirstTap});
        for (size_t i = 0; i < pieceStarts.size(); i++)
            pieces[i]->Owner()->SetActive(true);
        const float since = sinceFirstTap, duration = tapped == lesson.taps ? pieceTime : pieceTime / 2;
        co_await During(duration, [=, this](float share) { ShowPieces(since + duration * share); });
    }
}

void LessonStage::ShowPieces(float time)
{
    const auto count = static_cast<float>(std::min(lesson.pieces, mostPieces));
    const float distance = 180 / count; // pixels between two at the end
    const bool isFalling = lesson.move == LessonMove::Rain;
    const Vector2 onwards = isFalling ? Vector2{110, 0} : Vector2{30, -10}; // of the weapon, in a second
    sinceFirstTap = time;
    weapon->GetTransform()->SetLocalPosition(weaponAtTap + onwards * time);
    for (size_t i = 0; i < pieceStarts.size(); i++)
    {
        const auto [from, begun] = pieceStarts[i];
        const float way = std::min(1.0f, (time - begun) / pieceTime);
        const float aside = (static_cast<float>(i) - (count - 1) / 2) * distance;
        const Vector2 target = chest + (isFalling ? Vector2{aside, 0} : Vector2{0, aside});
        pieces[i]->GetTransform()->SetLocalPosition(Lerp(from, target, way * way));
        pieces[i]->GetTransform()->SetLocalEuler({0, 0, lesson.arePiecesPointed ? (target - from).Angle() : 0});
    }
}

// The weapon is a hole in the air now, and lets nobody go.
Routine LessonStage::Whirl()
{
    constexpr float lift = 70; // pixels
    weapon->Owner()->SetActive(false);
    effect->Owner()->SetActive(true);
    co_await During(1, [this](float share) {
        effect->GetTransform()->SetLocalEuler({0, 0, 720 * share});
        TurnVictim(360 * share, lift * 4 * share * (1 - share));
    });
}

void LessonStage::TurnVictim(float degrees, float lift)
{
    const Vector2 middle{0, (chest.y - victimPlace.y) / fighterScale}; // over its feet, about which it is placed
    const Vector2 feet = middle - middle.Rotated(degrees) + Vector2{0, lift};
    victim->GetTransform()->SetLocalPosition(feet);
    victim->GetTransform()->SetLocalEuler({0, 180, -degrees});
}

// Shots and dashes go where the weapon points, so the tap comes when that is at the victim. What dives points down.
float LessonStage::AngleAtTap(Vector2 place) const
{
    constexpr float turns = 1;
    switch (lesson.move)
    {
    case LessonMove::Dash:
    case LessonMove::Fire: return (chest - place).Angle() - 360 * turns;
    case LessonMove::Dive: return -90 - 360 * turns;
    default: return -360 * turns;
    }
}

Routine LessonStage::Throw(float share)
{
    constexpr float flightTime = 0.8f;
    shooter->State().SetAnimation(0, cast.isShotWithBow ? "bow_shot" : "grenade_shot", false);
    shooter->State().AddAnimation(0, "idle", true);
    ReleaseWeapon();
    for (size_t i = 0; i < dots.size(); i++)
        dots[i]->GetTransform()->SetLocalPosition(
            OnItsWay(static_cast<float>(i + 1) / static_cast<float>(dots.size() + 1)));
    const float startAngle = weaponStartAngle > 0 ? weaponStartAngle - 360 : weaponStartAngle;
    co_await During(flightTime * share, [=, this, endAngle = AngleAtTap(OnItsWay(share))](float passed) {
        constexpr float justBefore = 0.01f;
        const Vector2 place = OnItsWay(passed * share), direction = place - OnItsWay(passed * share - justBefore);
        weapon->GetTransform()->SetLocalPosition(place);
        weapon->GetTransform()->SetLocalEuler(
            {0, 0, cast.fliesPointFirst ? direction.Angle() : Lerp(startAngle, endAngle, passed)});
        if (lesson.move != LessonMove::Throw)
            SetShown(dots, passed * share); // behind it
    });
}

Routine LessonStage::Strike()
{
    constexpr float swellTime = 0.2f, pushTime = 0.4f, push = 16; // degrees
    SetShown(dots, 0);
    apple->Owner()->SetActive(false);
    victim->State().SetAnimation(0, cast.isAtApple ? "idle" : "lose", cast.isAtApple);
    effect->Owner()->SetActive(true);
    co_await During(swellTime, [this](float share) {
        const float size = 0.6f + 0.6f * share;
        effect->GetTransform()->SetLocalScale({size, size, 1});
    });
    co_await During(pushTime,
                    [this](float share) { TurnVictim(-push * std::sin(share * std::numbers::pi_v<float>), 0); });
    effect->Owner()->SetActive(false);
}
