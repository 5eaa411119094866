#pragma once

#include "fighters/PeriodicalDamage.h"
#include "render/EffectType.h"

// Fire or acid, with a visible effect on the burning part. It may spread once to the neighbouring parts of the body.
class PeriodicalFireDamage : public PeriodicalDamage
{
public:
    void UpdateDamage(float deltaTime) override;
    void ApplyPeriodicalDamage(CharacterDamageHandler* handler, const PeriodicalDamageInfo& info,
                               Collider* collider) override;
    void Remove() override;

    void SetEffectType(EffectType value) { effectType = value; }

private:
    virtual void SpreadPeriodicalDamage();

    // Template values
    float spreadMinDelay = 0.3f, spreadMaxDelay = 0.5f; // seconds
    EffectType effectType{};

    Ref<SceneObject> particleSystemParent;
    float spreadDelay = -1; // seconds; below 0: it doesn't spread any more

    REFLECT(PeriodicalFireDamage, spreadMinDelay, spreadMaxDelay, effectType)
};
