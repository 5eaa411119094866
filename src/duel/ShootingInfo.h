#pragma once

#include "core/FighterTypes.h"
#include "engine/Maths.h"

enum class WeaponType : int32_t;

struct ShootingInfo
{
    float angle = 0;    // degrees; 0: horizontal
    float velocity = 0; // units/s
    ShootType type{};
    bool autoActivation = false; // the weapon may activate itself in flight
};

struct ExplosionInfo
{
    Vector3 position;
    float force = 0; // push at the centre
    float minForce = 0; // smallest share of force and damage for a victim in the radius
    float radius = 0;
    float damage = 0;
    WeaponType weaponType{};
    bool isFatalityStartedWithDelay = false;
    float fatalityDelay = 0; // seconds
};
