#pragma once

#include "weapons/WeaponGeneral.h"

class ParticleSystem;

// A tap stops it in mid-air: it turns upright, harms whoever is near, and falls.
class WeaponGamepad : public WeaponGeneral
{
public:
    void Init(Level* newLevel) override;
    void UpdateWeapon(float deltaTime) override;
    ICollidable* Collided(CollisionInfo& info) override;
    void OnTapActivation() override;
    void StopAllSounds() override;

protected:
    void CompleteTemplate() override;
    void CheckDisablePhysicalWeapon(float, bool) override {} // its first hit removes it

private:
    void BeginTurningUpright();
    void TurnUpright(float deltaTime);
    float Angle() const; // degrees, 0 to 360
    void SetAngle(float degrees);

    // From the weapons table
    float activationDuration = 0; // seconds

    Ref<ParticleSystem> activationAnimation; // rings that spread over the damage field
    float time = 0;                          // seconds since the tap
    Vector3 angVelocity, angAcceleration;    // degrees/s, degrees/s2
    bool isRotationWillFinish = false;

    REFLECT(WeaponGamepad, activationDuration, activationAnimation)
};
