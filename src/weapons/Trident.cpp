#include "weapons/Trident.h"

#include "core/Scheduler.h"
#include "core/WeaponType.h"
#include "duel/Level.h"
#include "duel/Location.h"
#include "engine/ComponentNames.h"
#include "engine/Template.h"
#include "fighters/Character.h"
#include "render/EffectsManager.h"
#include "sound/AudioManager.h"

static const NamedComponent<Trident> ADDED;

void Trident::StuckIn(CharacterBase* character)
{
    currentTime = activationTimer;
    if (!character->IsFinishHim() || IsUpgraded())
        return;
    Erupt();
    isTimerActivate = false;
    currentCharacter = nullptr;
    Release(); // the turn now waits for the finishing scene instead
}

void Trident::UpdateWeapon(float deltaTime)
{
    EruptingWeapon::UpdateWeapon(deltaTime);
    if (isTimerActivate)
    {
        const bool isFinishing = currentCharacter && currentCharacter->IsFinishHim();
        currentTime -= deltaTime;
        // The fighter was beaten after the hit. A fountain now would be the last blow, so there is none.
        if (isFinishing && !IsUpgraded())
        {
            isTimerActivate = false;
            Release();
        }
        else if (currentTime < 0 || isFinishing)
            RaiseFountain();
    }
    else if (isActivate)
    {
        currentTime -= deltaTime;
        isActivate = currentTime >= 0;
    }
}

void Trident::RaiseFountain()
{
    constexpr float soundDuration = 1, fade = 0.5f; // seconds
    isTimerActivate = false;
    isActivate = true;
    currentTime = timeFountain;
    Disabled(true);
    if (!currentCharacter)
    {
        Release();
        return;
    }

    const EffectType fountain =
        IsUpgraded() ? EffectType::WeapomUpgradeTridentActivationFountain : EffectType::WeapomTridentActivationFountain;
    SceneObject* effect = Instantiate(EffectsManager::Instance()->EffectPrefabByType(fountain), level->FXsTransform());
    effect->SetPosition(level->Location()->GetPositionOnFloor(currentCharacter->BodyTransform()->Position().x));

    const bool isLastBlow = currentCharacter->IsFinishHim();
    if (isLastBlow)
        currentCharacter->ApplyCharacterRagdoll(true);
    Erupt(isLastBlow, isLastBlow ? fatalityDelay : 0);
    AudioManager::PlayAudioWithKey("trident_fountain_start");
    level->ShakeCamera({.duration = 0.5f, .amplitude = 5});
    Scheduler::Instance()->CallMethodWithDelay(
        this, [] { AudioManager::StopAudioWithKey("trident_fountain_start", fade); }, soundDuration);
    Release();
}
