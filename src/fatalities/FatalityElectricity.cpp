#include "fatalities/FatalityElectricity.h"

#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

static const NamedComponent<FatalityElectricity> ADDED;

void FatalityElectricity::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityElement::StartFatality(infoCollision);
    const Animation* shock = CachedManager()->AnimationShock();
    StartAnimation(shock);
    VanishAtTheEndOf(shock, &FatalityEffect::EmitShockEffect);
    Victim()->StartElectricityEffect();
}

void FatalityElectricity::OnVanished() { Victim()->StopElectricityEffect(0); }

void FatalityElectricity::PlayFatalityStartSound()
{
    FatalityElement::PlayFatalityStartSound();
    AudioManager::PlayAudioWithKey("fatality_electricity");
}
