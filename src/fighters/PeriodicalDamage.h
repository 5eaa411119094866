#pragma once

#include "core/CollisionInfo.h"
#include "duel/PendingAction.h"
#include "engine/Component.h"

class CharacterBase;
class CharacterDamageHandler;

// Damage over time to one part of a fighter's body, such as a burn. Each tick is weaker than the one before.
class PeriodicalDamage : public Component
{
public:
    void Init(CharacterBase* newCharacter) { character = newCharacter; }
    virtual void UpdateDamage(float deltaTime);
    virtual void ApplyPeriodicalDamage(CharacterDamageHandler* handler, const PeriodicalDamageInfo& info,
                                       Collider* collider);
    virtual void Remove();

    PeriodicalDamageType Type() const { return type; }
    void SetType(PeriodicalDamageType value) { type = value; }

protected:
    PeriodicalDamageType type{}; // template value
    Ref<CharacterDamageHandler> damageHandler;
    Ref<CharacterBase> character;
    PeriodicalDamageInfo damageInfo;
    Ref<Collider> affectedCollider;
    float currentTime = 0;                 // seconds since it started
    float currentPeriodicalDamage = 0;     // of the next tick
    float periodicalDamageTick = 0;        // seconds between ticks
    float currentPeriodicalDamageTime = 0; // seconds until the next tick

private:
    PendingAction harm;

    REFLECT(PeriodicalDamage, type)
};
