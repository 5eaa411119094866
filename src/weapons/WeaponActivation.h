#pragma once

#include "core/FighterTypes.h"
#include "engine/Component.h"

#include <string>

class ICollidable;
class WeaponGeneral;

// Something extra that a weapon does on a tap, on a hit or after a time: a call by name.
class WeaponActivation : public Component
{
public:
    void Init(WeaponActivationType newType, CollideObjectType newCollideType, Component* newTarget,
              std::string newMethod);

    virtual bool IsActivationEnabled(WeaponActivationType activationType, ICollidable* collidedObject);
    virtual void UpdateActivation(float deltaTime, WeaponGeneral* weapon, WeaponActivationType activationType,
                                  ICollidable* collidedObject);
    void Activate(WeaponGeneral* weapon, WeaponActivationType activationType, ICollidable* collidedObject);

    WeaponActivationType Type() const { return type; }
    float ActivationTime() const { return activationTime; }
    void SetActivationTime(float seconds) { activationTime = seconds; }
    bool IsAutoRemoved() const { return isAutoRemoved; }
    void SetIsAutoRemoved(bool value) { isAutoRemoved = value; }

private:
    WeaponActivationType type{};
    CollideObjectType collideType{}; // of a hit: what triggers it
    Ref<Component> targetScript;
    std::string activateMethod; // empty: fires without a call
    bool isAutoRemoved = false; // after it fired once
    float activationTime = -1;  // of a timer, seconds
    float time = 0;

    REFLECT_IN_SOURCE(WeaponActivation)
};
