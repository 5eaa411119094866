#pragma once

#include "weapons/WeaponGeneral.h"

// The flight that cards, rockets and disks share: a centre moves along the path, and the weapon sways to both sides of
// it. Physics doesn't move the weapon, so each step searches the way ahead for hits.
class SwayingWeapon : public WeaponGeneral
{
public:
    void Shoot() override;
    void UpdatePreviousPosition() override {} // previousPosition is the centre of the swaying

protected:
    void UpdateNonPhysicalWeapon(float deltaTime) override;
    void AdvanceCentre(float deltaTime);
    void Sway(float share); // share of the amplitude, to the left of the flight
    Vector3 Step() const;   // from the weapon's present place to its next one

    virtual std::optional<PhysicsHit> Sweep(Vector3 way); // the first hit on this way
    // Sets previousPosition to where the weapon touches the object. `reach`: from the weapon's middle to its front.
    CollisionInfo HitOnWay(const PhysicsHit& hit, Vector3 way, float reach);
    bool SweepAndCollide(Vector3 way); // false: nothing stops it
    static bool Collect(const Collider& met); // collects a power-up; false: `met` isn't one
    PhysicsQuery WhatItMeets();

    float waveFrequency = 0, waveAmplitude = 0; // half waves/s, units; from the weapons table
    float currentAngle = 0; // radians
    Vector3 previousWavePosition;

private:
    REFLECT_IN_SOURCE(SwayingWeapon)
};
