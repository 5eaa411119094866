#pragma once

#include "core/CollisionInfo.h"
#include "engine/Component.h"

class CharacterBase;
class Level;

// Holds what burns, corrodes or shocks a fighter over time. Nothing does yet.
class CharacterDamageHandler : public Component
{
public:
    void Init(CharacterBase*, Level*) {}
    void ApplyPeriodicalDamage(const PeriodicalDamageInfo&, Collider*) {}
    void UpdateHandler(float) {}
    bool IsPeriodicalDamageActive() const { return false; }
    SceneObject* ElectricityEffectPrefab() { return nullptr; }

private:
    REFLECT(CharacterDamageHandler)
};
