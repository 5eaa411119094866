#pragma once

#include "fighters/PeriodicalDamage.h"
#include "render/EffectType.h"

// Damage over time by electricity. It shakes the whole fighter.
class PeriodicalElectricityDamage : public PeriodicalDamage
{
public:
    void ApplyPeriodicalDamage(CharacterDamageHandler* handler, const PeriodicalDamageInfo& info,
                               Collider* collider) override;
    void Remove() override;

    SceneObject* ElectricityEffectPrefab() const;
    void SetEffectType(EffectType value) { effectType = value; }

private:
    EffectType effectType{}; // template value

    REFLECT(PeriodicalElectricityDamage, effectType)
};
