#include "fighters/PeriodicalDamage.h"

#include "engine/SceneObject.h"
#include "fighters/CharacterBase.h"
#include "fighters/CharacterDamageHandler.h"

void PeriodicalDamage::ApplyPeriodicalDamage(CharacterDamageHandler* handler, const PeriodicalDamageInfo& info,
                                             Collider* collider)
{
    damageHandler = handler;
    damageInfo = info;
    affectedCollider = collider;
    GetTransform()->SetParent(collider->GetTransform(), false);
    harm = PendingAction(handler->GetLevel());

    currentPeriodicalDamage = info.damage;
    currentPeriodicalDamageTime = 0;
    periodicalDamageTick = 1 / info.frequency; // with a frequency of 0 there is only one tick
}

void PeriodicalDamage::UpdateDamage(float deltaTime)
{
    currentTime += deltaTime;
    if (currentTime >= damageInfo.duration)
    {
        Remove();
        return;
    }
    currentPeriodicalDamageTime -= deltaTime;
    if (currentPeriodicalDamageTime > 0 || currentPeriodicalDamage <= 0)
        return;

    PeriodicalDamageInfo tick = damageInfo;
    tick.position = GetTransform()->Position();
    tick.damage = currentPeriodicalDamage;
    character->ApplyPeriodicalDamage(tick);

    currentPeriodicalDamage -= damageInfo.damage / (damageInfo.frequency * damageInfo.duration);
    currentPeriodicalDamageTime += periodicalDamageTick;
}

void PeriodicalDamage::Remove() { damageHandler->RemovePeriodicalDamage(this); }
