#include "TappingHand.h"

#include "core/WeaponType.h"
#include "duel/Level.h"
#include "engine/SceneObject.h"
#include "fighters/Character.h"
#include "weapons/ExplodeComponent.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>
#include <cmath>

constexpr float gravity = WeaponGeneral::GRAVITY_ACCELERATION;
constexpr float chestHeight = 120; // units above the feet

// The weapon's position relative to the foe's feet, in units: `way` is the horizontal distance that is left, negative
// once the weapon has passed the foe.
struct Approach
{
    float way, height;
    Vector2 velocity; // units/s; x is never negative: it points in the direction of flight

    float HeightOnArrival(float speed, float rise, float fall) const
    {
        const float time = way / std::max(speed, 1.0f);
        return height + rise * time - fall / 2 * time * time;
    }
    bool HitsAt(float arrival) const { return way > 0 && arrival > 40 && arrival < 230; }
    float DistanceToChest() const { return Vector2(way, height - chestHeight).Length(); }

    bool IsFlyingWell() const { return HitsAt(HeightOnArrival(velocity.x, velocity.y, gravity)); }
    bool PointsAtFoe() const { return HitsAt(HeightOnArrival(velocity.x, velocity.y, 0)); }
    bool IsTimeToDash(float speed) const { return HitsAt(HeightOnArrival(speed, 0, gravity) + 20); }
    bool IsAbove(float window) const
    {
        constexpr float anticipation = 0.04f; // seconds
        return std::abs(way - velocity.x * anticipation) < window && height > 250;
    }
    bool WillBurstAtFoe(float fuse, float radius) const
    {
        const Vector2 then(way - velocity.x * fuse,
                           height + velocity.y * fuse - gravity / 2 * fuse * fuse - chestHeight);
        return then.Length() < radius * 0.85f;
    }
};

static Approach ApproachOf(const WeaponGeneral& weapon, const Character& foe)
{
    const Vector2 way = foe.GetTransform()->Position().XY() - weapon.GetTransform()->Position().XY();
    const Vector2 velocity = weapon.Velocity().XY();
    const float side = velocity.x < 0 ? -1.0f : 1.0f;
    return {way.x * side, -way.y, {std::abs(velocity.x), velocity.y}};
}

// The value of the weapon's field with this name; 0 if there is none.
template <class T = float>
static T Field(const WeaponGeneral& weapon, std::string_view name)
{
    const ReflectedPart part = weapon.GetType().fields(const_cast<WeaponGeneral*>(&weapon));
    const auto found = part.type->Find(part.object, name);
    return found ? *static_cast<const T*>(found->value) : T();
}

static bool IsTheMoment(const WeaponGeneral& weapon, const Approach& foe)
{
    const auto isWithin = [&](float distance) { return foe.DistanceToChest() < distance; };
    switch (weapon.WeaponType())
    {
    case WeaponType::Mjolnir:
    case WeaponType::BigKnife:
    case WeaponType::Cleaver:
    case WeaponType::DiamondPickaxe: return foe.IsAbove(30);
    case WeaponType::MjolnirUpgrade: return foe.IsAbove(110);
    case WeaponType::FrozenSpear:
    case WeaponType::HuntressArrow: return foe.IsAbove(60);
    case WeaponType::Turkey: return foe.IsAbove(130);
    case WeaponType::AlienProbe: return foe.way > 0 && foe.way < 130 && foe.height > 200;

    case WeaponType::Shovel:
    case WeaponType::Broomstick:
    case WeaponType::Dog: return foe.IsTimeToDash(Field(weapon, "activatedSpeed"));

    case WeaponType::RainbowCat:
    case WeaponType::Raccoon:
    case WeaponType::Shield:
    case WeaponType::Rocket: return foe.PointsAtFoe();
    case WeaponType::Card:
    case WeaponType::NeonDisk: return foe.way < 700 && foe.PointsAtFoe();

    case WeaponType::FireworkArrow:
    case WeaponType::USAFlag:
    {
        const auto* explosion = weapon.Owner()->Get<ExplodeComponent>();
        return explosion && foe.WillBurstAtFoe(Field(weapon, "activationTimer"), explosion->ExplodeRadius());
    }

    case WeaponType::Gamepad:
    case WeaponType::MagicSkull:
        return isWithin(Field<PeriodicalDamageInfo>(weapon, "periodicalDamageInfo").radius * 0.9f);
    case WeaponType::Spinner:
    case WeaponType::MagicArrow: return isWithin(Field(weapon, "activationRadius") * 0.85f);
    case WeaponType::Propeller:
    case WeaponType::Boomerang: return isWithin(Field(weapon, "rotationRadius") + 60);
    case WeaponType::FrostNinjaIce:
    case WeaponType::LoveArrow: return isWithin(210);
    case WeaponType::Shotgun:
    case WeaponType::Slingshot:
    case WeaponType::YarlAndBroskWeapon: return isWithin(320);
    case WeaponType::Kunai:
    case WeaponType::Cat: return isWithin(380);
    case WeaponType::Shuriken: return isWithin(420);
    default: return false;
    }
}

// The shortest time between two taps, in seconds; 0: there is only one tap.
static float PauseOf(WeaponType weapon)
{
    switch (weapon)
    {
    case WeaponType::Shotgun:
    case WeaponType::Slingshot:
    case WeaponType::YarlAndBroskWeapon: return 0.2f;
    case WeaponType::Shuriken: return 0.12f;
    case WeaponType::FrozenSpear:
    case WeaponType::Turkey: return 0.1f;
    default: return 0;
    }
}

TappingHand::TappingHand(Random& chance)
{
    constexpr float forgets = 0.15f, misjudges = 0.2f; // shares of all throws
    const float mood = chance.Unit();
    isAsleep = mood < forgets;
    isForThePower = mood > 1 - misjudges;
    lateness = std::max(0.0f, chance.Range(-0.06f, 0.12f));
}

TappingHand TappingHand::OfTheSure()
{
    TappingHand hand;
    hand.isForThePower = true;
    return hand;
}

bool TappingHand::Taps(const WeaponGeneral* weapon, float deltaTime)
{
    const Character* foe = weapon && weapon->IsFlying() ? weapon->GetLevel()->InactiveViveze() : nullptr;
    if (!foe || isAsleep)
        return false;
    restTime -= deltaTime;
    const Approach approach = ApproachOf(*weapon, *foe);
    if (untilTap < 0 && restTime <= 0 && (isForThePower || taps > 0 || !approach.IsFlyingWell()) &&
        IsTheMoment(*weapon, approach))
        untilTap = lateness;
    if (untilTap < 0)
        return false;
    untilTap -= deltaTime;
    if (untilTap >= 0)
        return false;
    taps++;
    const float pause = PauseOf(weapon->WeaponType());
    restTime = pause > 0 ? pause : 1000;
    return true;
}
