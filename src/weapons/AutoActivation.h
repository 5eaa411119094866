#pragma once

#include "core/FighterTypes.h"
#include "engine/Component.h"
#include "engine/Maths.h"

class Level;
class WeaponGeneral;

// Decides when a weapon that the computer has thrown activates by itself. Each subclass has its own rule.
class AutoActivation : public Component
{
public:
    virtual bool AutoActivationEnabled(ShootType shootType); // decides at random; called once for each shot
    virtual void CalculateActivationTime(WeaponGeneral*, Level*, Vector3 /*start*/, Vector3 /*target*/) {}
    virtual bool IsNeedActivate(Vector3 /*weapon*/, Vector3 /*target*/, float /*deltaTime*/) { return false; }

protected:
    float activatePossibility = 0.5f;
    ShootType activateShootType{}; // None: any shot

    bool isActivationEnabled = false;

private:
    REFLECT(AutoActivation, activatePossibility, activateShootType)
};

// Activates the weapon a while after the top of its arc.
class PeakAutoActivation : public AutoActivation
{
public:
    void CalculateActivationTime(WeaponGeneral* weapon, Level* level, Vector3 start, Vector3 target) override;
    bool IsNeedActivate(Vector3 weapon, Vector3 target, float deltaTime) override;

private:
    float minTimeAfterPeak = 0.3f, maxTimeAfterPeak = 0.5f; // seconds

    float activationTime = 0;

    REFLECT(PeakAutoActivation, minTimeAfterPeak, maxTimeAfterPeak)
};

// Activates a weapon that is near the target and below a random height.
class VerticalAutoActivation : public AutoActivation
{
public:
    void CalculateActivationTime(WeaponGeneral* weapon, Level* level, Vector3 start, Vector3 target) override;
    bool IsNeedActivate(Vector3 weapon, Vector3 target, float deltaTime) override;

private:
    float activationDistance = 400; // units to either side of the target
    float activationHeight = 300, activationHeightOffset = 0;

    float activationPositionY = 0;

    REFLECT(VerticalAutoActivation, activationDistance, activationHeight, activationHeightOffset)
};

// Activates the weapon within a random distance of the target.
class RadialAutoActivation : public AutoActivation
{
public:
    void CalculateActivationTime(WeaponGeneral* weapon, Level* level, Vector3 start, Vector3 target) override;
    bool IsNeedActivate(Vector3 weapon, Vector3 target, float deltaTime) override;

private:
    float maxRadius = 500, minRadius = 300; // units

    float activationRadius = 0;

    REFLECT(RadialAutoActivation, maxRadius, minRadius)
};

// Activates the weapon as it passes above the target, or a little before or after that.
class HorizontalAutoActivation : public AutoActivation
{
public:
    void CalculateActivationTime(WeaponGeneral* weapon, Level* level, Vector3 start, Vector3 target) override;
    bool IsNeedActivate(Vector3 weapon, Vector3 target, float deltaTime) override;

private:
    float activationWidth = 400; // units

    Vector3 startPosition;
    float activationPositionX = 0;

    REFLECT(HorizontalAutoActivation, activationWidth)
};
