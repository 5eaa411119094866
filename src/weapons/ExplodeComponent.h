#pragma once

#include "duel/ShootingInfo.h"
#include "engine/Component.h"

class Level;
class RigidBody;
class WeaponGeneral;

// Makes a weapon explode. Fighters near it are hurt and thrown.
class ExplodeComponent : public Component
{
public:
    void Explode(WeaponGeneral* weapon, Level* level, bool withDestroy, bool withDisable,
                 bool isFatalityStartedWithDelay, float fatalityDelay);

    // Pushes the body, and returns the share of the explosion that reached it.
    static float AddExplodeForce(RigidBody* body, const ExplosionInfo& info);
    void AddExplodeForceFromWeapon(RigidBody* body, WeaponGeneral* weapon);

    float ExplodeRadius() const { return explodeRadius; }

private:
    ExplosionInfo At(const WeaponGeneral* weapon) const;

    float explodeForce = 1;
    float minExplodeForce = 0.3f; // the smallest share of push and damage
    float explodeRadius = 500;
    float explodeDamage = 10; // at the centre
    std::string explosionSound;
    float shakeDuration = 0.5f; // seconds
    float shakeAmplitude = 5;

    REFLECT(ExplodeComponent, explodeForce, minExplodeForce, explodeRadius, explodeDamage, explosionSound,
            shakeDuration, shakeAmplitude)
};
