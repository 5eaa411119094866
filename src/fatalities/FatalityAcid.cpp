#include "fatalities/FatalityAcid.h"

#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

static const NamedComponent<FatalityAcid> ADDED;

void FatalityAcid::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityElement::StartFatality(infoCollision);
    const Animation* melting = CachedManager()->AnimationAcid();
    StartAnimation(melting);
    VanishAtTheEndOf(melting, &FatalityEffect::EmitAcidEffect);
}

void FatalityAcid::PlayFatalityStartSound()
{
    FatalityElement::PlayFatalityStartSound();
    AudioManager::PlayAudioWithKey("fatality_acid");
    if (Victim()->CharacterVoiceType() == CharacterVoiceType::ManNormal)
        AudioManager::PlayAudioWithKey("fatality_acid_normal_man");
}
