#pragma once

#include "core/FighterTypes.h"
#include "engine/Component.h"

#include <string>

class ICollidable;
class WeaponGeneral;

// Something extra that a weapon does on a tap, on a hit or after a time: it calls a method by its name.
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
    CollideObjectType collideType{}; // for a hit: the kind of object that triggers it
    Ref<Component> targetScript;
    std::string activateMethod; // empty: nothing is called
    bool isAutoRemoved = false; // removed after it has fired once
    float activationTime = -1;  // seconds until a timer fires
    float time = 0;

    REFLECT_IN_SOURCE(WeaponActivation)
};
