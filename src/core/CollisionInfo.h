#pragma once

#include "core/FighterTypes.h"
#include "engine/Physics.h"

#include <string>

enum class WeaponType : int32_t;

// The data of one hit.
struct CollisionInfo
{
    Ref<Collider> collider;      // the weapon's; may be absent
    Ref<Collider> otherCollider; // what was struck
    Vector3 position;
    Vector3 direction; // length 1 or 0; usually the weapon's direction of flight
    float damage = 0;  // before the factor for the struck body part
    float speedRatio = 0; // speed / maxSpeed, not clamped
    DecalType decalType{};
    std::string boneName; // of the struck part; may be empty
    WeaponType fatality{}; // the weapon type whose finishing scene this hit can start
    bool isDontApplyRagdoll = false;
    bool isDisableRestore = false;
    bool isDisableFatality = false;
    FatalityActivationType fatalityActvationType = FatalityActivationType::AnyType;
};

// A part of a weapon that pushes back the fighters that it strikes.
class IStriking
{
public:
    virtual ~IStriking() = default;
    virtual float CollisionForce() const = 0; // units/s
};

// Damage over time by fire, acid or electricity.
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
