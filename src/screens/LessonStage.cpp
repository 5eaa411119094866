#include "screens/LessonStage.h"

#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "engine/Scene.h"
#include "engine/Table.h"
#include "fighters/GUICharacter.h"
#include "render/FlatBaseSprite.h"
#include "session/Managers.h"
#include "session/ObjectsSpawner.h"
#include "ui/InterfaceParts.h"

#include <algorithm>
#include <cmath>

// Pixels from the middle of the stage
constexpr Vector2 shooterPlace{-266, -158}, victimPlace{352, -158};
constexpr Vector2 pullStart{130, 18}, pullEnd{-31, -52}, tapPlace{-11, -23};
constexpr Vector2 chest{340, -30}, appleOnHead{352, 92};
constexpr float wayHeight = 150; // of the weapon's way over the straight line
constexpr float fighterScale = 0.87f;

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
    for (int i = 0; i < 3; i++)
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
    return stage;
}

const Lesson* LessonStage::Find(TutorialType type)
{
    if (type == TutorialType::None)
        type = TutorialType::Aiming;
    const std::vector<Lesson>& lessons = Table<Lesson>::Get("lessons.json");
    const auto found =
        std::find_if(lessons.begin(), lessons.end(), [type](const Lesson& some) { return some.type == type; });
    return found == lessons.end() ? nullptr : &*found;
}

void LessonStage::SetFighter(Ref<SkeletonAnimation>& fighter, Transform* feet, CharacterNameType type)
{
    if (fighter)
        fighter->Owner()->Destroy();
    ObjectsSpawner* spawner = Managers::Instance()->CachedLevelsManager()->ObjectsSpawner();
    SceneObject* place = SceneObject::Create("Fighter", GetTransform());
    place->SetLocalPosition(feet->LocalPosition() + Vector3{0, 0, -1});
    place->SetLocalScale({fighterScale, fighterScale, 1});
    fighter = spawner->GetGUICharacter(type)->AddCharacterAnimation(GUICharacter::DefaultAvatar(), place);
    fighter->sortingOrder = feet->Object()->Get<FlatSprite>()->sortingOrder;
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
    const std::string& pieceOrWeapon = lesson.piece.empty() ? picture : lesson.piece;
    for (FlatSprite* piece : pieces)
        piece->SetSprite(InterfaceParts::AtlasOf(pieceOrWeapon), pieceOrWeapon);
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
    weapon->GetTransform()->SetLocalPosition(cast.grip.Rotated(cast.gripAngle));
    weapon->GetTransform()->SetLocalEuler({0, 0, cast.gripAngle});
}

void LessonStage::ReleaseWeapon()
{
    weapon->GetTransform()->SetParent(GetTransform(), true);
    weaponStart = weapon->GetTransform()->LocalPosition().XY();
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
    constexpr float overVictim = 0.88f, highOverVictim = 0.78f, halfway = 0.55f;
    const bool isFromAbove = lesson.move == LessonMove::Dive || lesson.move == LessonMove::Hover;
    co_await During(0.3f, Wait);
    Aim();
    co_await During(0.5f, Wait);
    ShowHand(tapPlace + Vector2{20, -20}, false);
    co_await Throw(isFromAbove ? overVictim : lesson.move == LessonMove::Rain ? highOverVictim : halfway);

    ShowHand(tapPlace, true);
    tap->Owner()->SetActive(true);
    co_await During(0.25f, Wait);
    tap->Owner()->SetActive(false);
    ShowHand(tapPlace + Vector2{20, -20}, false);

    co_await ShowPower();
    co_await Strike();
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
    case LessonMove::Burst:
        co_await During(0.5f, straightOn);
        weapon->Owner()->SetActive(false);
        break;
    default: co_await During(0.3f, straightOn); break;
    }
}

// Onto the victim: from where the weapon splits, ahead of it, or down from it.
Routine LessonStage::Scatter()
{
    constexpr float distance = 60; // between two pieces at the end
    const bool isFalling = lesson.move == LessonMove::Rain;
    const Vector2 from = weapon->GetTransform()->LocalPosition().XY();
    const Vector2 onwards = isFalling ? Vector2{120, -20} : (chest - from) * 0.3f; // meanwhile
    weapon->Owner()->SetActive(lesson.move != LessonMove::Split);
    SetShown(pieces, 1);
    co_await During(0.4f, [=, this](float share) {
        weapon->GetTransform()->SetLocalPosition(from + onwards * share);
        for (size_t i = 0; i < pieces.size(); i++)
        {
            const float aside = (static_cast<float>(i) - 1) * distance;
            const Vector2 target = chest + (isFalling ? Vector2{aside, 0} : Vector2{0, aside});
            pieces[i]->GetTransform()->SetLocalPosition(Lerp(from, target, share * share));
            pieces[i]->GetTransform()->SetLocalEuler({0, 0, (target - from).Angle()});
        }
    });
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

Routine LessonStage::Throw(float share)
{
    constexpr float flightTime = 0.8f, turns = 1.5f;
    shooter->State().SetAnimation(0, cast.isShotWithBow ? "bow_shot" : "grenade_shot", false);
    shooter->State().AddAnimation(0, "idle", true);
    ReleaseWeapon();
    co_await During(flightTime * share, [=, this](float passed) {
        constexpr float justBefore = 0.01f;
        const Vector2 place = OnItsWay(passed * share), direction = place - OnItsWay(passed * share - justBefore);
        weapon->GetTransform()->SetLocalPosition(place);
        weapon->GetTransform()->SetLocalEuler(
            {0, 0, cast.isShotWithBow ? direction.Angle() : -360 * turns * passed * share});
    });
}

Routine LessonStage::Strike()
{
    constexpr float swellTime = 0.2f;
    SetShown(dots, 0);
    apple->Owner()->SetActive(false);
    victim->State().SetAnimation(0, cast.isAtApple ? "idle" : "lose", cast.isAtApple);
    effect->Owner()->SetActive(true);
    co_await During(swellTime, [this](float share) {
        const float size = 0.6f + 0.4f * share;
        effect->GetTransform()->SetLocalScale({size, size, 1});
    });
    co_await During(0.4f, Wait);
    effect->Owner()->SetActive(false);
}
