#pragma once

#include "weapons/WeaponGeneral.h"

// The shared flight of cards, rockets and disks: a centre moves along the way, and the weapon is shown swaying from
// side to side of it. It is placed by hand, so each step sweeps its shape over the way that it takes.
class SwayingWeapon : public WeaponGeneral
{
public:
    void Shoot() override;
    void UpdatePreviousPosition() override {} // previousPosition is the centre

protected:
    void UpdateNonPhysicalWeapon(float deltaTime) override;
    void AdvanceCentre(float deltaTime);
    void Sway(float share); // of the amplitude, to the left of the flight
    Vector3 Step() const;   // from where it is shown to where it will be

    virtual std::optional<PhysicsHit> Sweep(Vector3 way); // what it would meet
    // Moves the centre back to the hit, of whatever shape reaches `reach` units ahead.
    CollisionInfo HitOnWay(const PhysicsHit& hit, Vector3 way, float reach);
    bool SweepAndCollide(Vector3 way); // false: the way is free
    static bool Collect(const Collider& met); // false: it is nothing to collect
    PhysicsQuery WhatItMeets();

    float waveFrequency = 0, waveAmplitude = 0; // half turns/s, units; from the weapons table
    float currentAngle = 0;                     // radians
    Vector3 previousWavePosition;

private:
    REFLECT_IN_SOURCE(SwayingWeapon)
};
