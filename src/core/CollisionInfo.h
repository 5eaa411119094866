#pragma once

#include "core/FighterTypes.h"
#include "engine/Physics.h"

#include <string>

enum class WeaponType : int32_t;

// One hit, handed on by reference to whatever it concerns: the struck object, its damage, push and wounds, and on a
// finishing fighter the scene that it starts.
struct CollisionInfo
{
    Ref<Collider> collider;      // the weapon's; may be absent
    Ref<Collider> otherCollider; // what was struck
    Vector3 position;
    Vector3 direction; // of the weapon's flight, a unit vector
    float damage = 0;  // before the body zone's factor
    float speedRatio = 0; // speed / maxSpeed, not clamped
    DecalType decalType{};
    std::string boneName; // of the struck part; empty if it belongs to no bone
    WeaponType fatality{}; // whose finishing scene the blow plays
    bool isDontApplyRagdoll = false;
    bool isDisableRestore = false;
    bool isDisableFatality = false;
    FatalityActivationType fatalityActvationType = FatalityActivationType::AnyType;
};

// Part of a weapon that throws back what it strikes.
class IStriking
{
public:
    virtual ~IStriking() = default;
    virtual float CollisionForce() const = 0; // units/s that the struck part gains at full speed
};

// Damage over time: a field of fire, acid or electricity, or one piece of it on a fighter.
struct PeriodicalDamageInfo
{
    Vector3 position;
    WeaponType weaponType{};
    float frequency = 0; // ticks per second
    float radius = 0;
    float damage = 0; // of the first tick
    float duration = 0;
    bool isSpreadEnabled = false; // fire may spread once to the neighbouring parts
    PeriodicalDamageType type{};

    REFLECT_IN_SOURCE(PeriodicalDamageInfo)
};
