#pragma once

#include "core/FighterTypes.h"
#include "engine/Component.h"
#include "engine/Maths.h"

class Level;
class WeaponGeneral;

// Decides when a weapon that the computer has shot activates itself. This one never does.
class AutoActivation : public Component
{
public:
    virtual bool AutoActivationEnabled(ShootType) { return false; }
    virtual void CalculateActivationTime(WeaponGeneral*, Level*, Vector3 /*start*/, Vector3 /*target*/) {}
    virtual bool IsNeedActivate(Vector3 /*weapon*/, Vector3 /*target*/, float /*deltaTime*/) { return false; }

private:
    REFLECT(AutoActivation)
};
