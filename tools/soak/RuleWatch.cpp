#include "RuleWatch.h"

#include "core/WeaponType.h"
#include "duel/ArrowDragger.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "engine/Clock.h"
#include "engine/Physics.h"
#include "fighters/Character.h"
#include "fighters/CharacterDamageHandler.h"
#include "meta_ui/MatchOfferPopup.h"
#include "ui/GUIPopupManager.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

void RuleWatch::OnFixedStep()
{
    watchTime += Clock::fixedStep;
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!level || !level->CharacterFirst())
        return;
    const bool isFree = level->ActiveCharacter()->IsAI() || !level->GetArrowDragger()->IsDraggingEnabled();
    Watch(NoThrow, isFree && !level->IsWeaponReleased() && !level->IsDecided());
    if (const WeaponGeneral* weapon = level->CurrentWeapon(); weapon && level->IsWeaponReleased())
    {
        thrown = weapon->WeaponType();
        weaponName = weapon->Owner()->Name();
    }
    if (!level->CharacterSecond())
        return;
    WatchAim(*level);
    WatchHealth(*level);
    WatchWeapons(*level);
    WatchEnd(*level);
}

void RuleWatch::Watch(RuleNumber rule, bool isBroken)
{
    lasting[rule] = isBroken ? lasting[rule] + Clock::fixedStep : 0;
    breaches[rule].KeepLonger(lasting[rule], watchTime, weaponName);
}

void RuleWatch::WatchAim(const Level& level)
{
    constexpr float widestGap = 8, nearest = 110; // units
    const bool isAiming = level.CurrentWeapon() && !level.IsWeaponReleased() && !level.IsDecided();
    aimTime = isAiming ? aimTime + Clock::fixedStep : 0;

    const Vector3 places[] = {level.CharacterFirst()->GetTransform()->Position(),
                              level.CharacterSecond()->GetTransform()->Position()};
    const auto isOffGround = [&](Vector3 place) {
        return std::abs(place.y - level.Location()->GetPositionOnFloor(place.x).y) > widestGap;
    };
    const bool doesAnyLie = level.CharacterFirst()->RootRigidBody() || level.CharacterSecond()->RootRigidBody();
    Watch(AimLying, isAiming && doesAnyLie);
    Watch(AimOffGround, isAiming && !doesAnyLie && std::ranges::any_of(places, isOffGround));
    Watch(AimInside, isAiming && std::abs(places[0].x - places[1].x) < nearest);
}

void RuleWatch::WatchHealth(const Level& level)
{
    std::vector<Ref<const SceneObject>> shown;
    for (const Transform* effect = level.FXsTransform()->FirstChild(); effect; effect = effect->NextSibling())
        if (effect->Object()->Name().starts_with("Blow"))
            shown.emplace_back(effect->Object());
    const bool isStruck =
        std::ranges::any_of(shown, [this](const auto& blow) { return !std::ranges::count(blows, blow); });
    blows = std::move(shown);

    bool isBurning = false, isAnyBeaten = false;
    float left = 0;
    for (Character* fighter : {level.CharacterFirst(), level.CharacterSecond()})
    {
        left += std::max(fighter->Health(), 0.0f); // a fighter who dies gets a health below 0
        isBurning = isBurning || (fighter->DamageHandler() && fighter->DamageHandler()->IsPeriodicalDamageActive());
        isAnyBeaten = isAnyBeaten || fighter->Health() <= 0;
    }
    const bool isHurt = left < std::exchange(health, left);
    const bool onlyWounds = thrown == WeaponType::Spinner; // some of its cuts take no health
    // With these, a fall or a ray hurts.
    const bool needsNoBlow = thrown == WeaponType::MagicArrow || thrown == WeaponType::AlienProbe;
    Watch(LateHarm, isHurt && aimTime > 0);
    Watch(EmptyBlow, isStruck && !isHurt && !isAnyBeaten && !onlyWounds);
    Watch(HiddenHarm, isHurt && !isStruck && !isBurning && !needsNoBlow);
}

void RuleWatch::WatchWeapons(const Level& level)
{
    constexpr float handover = 0.5f; // seconds in which the last turn's camera may still shake
    constexpr float tremble = 0.4f;  // units in a step that a weapon at rest may move
    std::vector<StillWeapon> still;
    bool isAnyActive = false; // or new
    for (const Ref<WeaponGeneral>& weapon : level.Weapons())
    {
        if (!weapon || (weapon == level.CurrentWeapon() && !level.IsWeaponReleased()))
            continue;
        const auto before = std::ranges::find(stillWeapons, Ref<const WeaponGeneral>(weapon), &StillWeapon::weapon);
        isAnyActive = isAnyActive || weapon->IsActive() || before == stillWeapons.end();
        const Vector3 place = weapon->GetTransform()->Position();
        const bool isStill = before != stillWeapons.end() && (place - before->place).Length() < tremble;
        still.push_back({weapon, place, isStill && Hangs(*weapon, level) ? before->time + Clock::fixedStep : 0});
        breaches[Hanging].KeepLonger(still.back().time, watchTime, weapon->Owner()->Name());
    }
    stillWeapons = std::move(still);
    const bool isShaking = aimTime > handover && level.GetCameraController()->IsShaking(); // after an explosion
    Watch(LateDeed, (aimTime > 0 && isAnyActive) || isShaking);
}

bool RuleWatch::Hangs(const WeaponGeneral& weapon, const Level& level)
{
    constexpr float nearGround = 25, halfView = 770; // units
    const float x = weapon.GetTransform()->Position().x;
    const bool isInReach = x > level.CameraSettings().minX - halfView && x < level.CameraSettings().maxX + halfView;
    const bool isStuck = weapon.GetTransform()->Parent() != level.WeaponsTransform(); // in the ground or in a fighter
    if (!isInReach || isStuck || weapon.WeaponType() == WeaponType::BigKnife) // it may end upright in the loser's body
        return false;
    return std::ranges::none_of(weapon.Owner()->GetAllInChildren<Collider>(), [&](const Collider* part) {
        const Vector3 low = part->GetBounds().Min(), high = part->GetBounds().Max();
        return std::ranges::any_of(std::array{low.x, (low.x + high.x) / 2, high.x}, [&](float spot) {
            return low.y < level.Location()->GetPositionOnFloor(spot).y + nearGround;
        });
    });
}

void RuleWatch::WatchEnd(const Level& level)
{
    const auto isDazedWinner = [&](const Character* fighter) {
        return level.LostCharacter() && fighter != level.LostCharacter() && fighter->IsFinishHim();
    };
    Watch(DazedWinner, isDazedWinner(level.CharacterFirst()) || isDazedWinner(level.CharacterSecond()));
    Watch(LateOffer, level.IsDecided() && dynamic_cast<MatchOfferPopup*>(GUIPopupManager::Instance()->ActivePopup()));
}
