#include "fighters/PeriodicalElectricityDamage.h"

#include "fighters/CharacterBase.h"
#include "render/EffectsManager.h"

void PeriodicalElectricityDamage::ApplyPeriodicalDamage(CharacterDamageHandler* handler,
                                                        const PeriodicalDamageInfo& info, Collider* collider)
{
    PeriodicalDamage::ApplyPeriodicalDamage(handler, info, collider);
    character->StartElectricityAnimation();
    character->StartElectricityEffect();
}

void PeriodicalElectricityDamage::Remove()
{
    character->StopElectricityEffect(0);
    PeriodicalDamage::Remove();
}

SceneObject* PeriodicalElectricityDamage::ElectricityEffectPrefab() const
{
    return EffectsManager::Instance()->EffectPrefabByType(effectType);
}
