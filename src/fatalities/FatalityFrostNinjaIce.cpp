#include "fatalities/FatalityFrostNinjaIce.h"

#include "core/GameObjectAnimationExtension.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

static const NamedComponent<FatalityFrostNinjaIce> named;

void FatalityFrostNinjaIce::StartFatality(const CollisionInfo& infoCollision)
{
    FatalitySatelite::StartFatality(infoCollision);
    GrowIce(CachedManager()->AnimationFreeze());
    StartAnimation(CachedManager()->AnimationFreeze());
    PlayShiver();
    particleSystems = AttachEffects(boneSystems);
}

Routine FatalityFrostNinjaIce::GrowIce(const Animation* freezing)
{
    const Animation* pace = CachedManager()->AnimationGrenade();
    co_await Seconds(pace ? pace->duration : 0);
    StopAnimation(freezing);
    AudioManager::PlayAudioWithKey("frozen_spear_fatality_freeze");
    if (FatalityEffect* effects = CachedEffect())
        effects->EmitFreezeEffect(Victim()->CharacterType(), GetTransform(),
                                  CachedManager()->CharacterAnimation()->GetTransform()->Position(),
                                  GetTransform()->Euler());
}

void FatalityFrostNinjaIce::StopFatality()
{
    for (const SceneObject* effect : particleSystems)
        if (effect)
            GameObjectAnimationExtension::StopFX(effect, true);
    FatalitySatelite::StopFatality();
    StopAnimation(currentAnimation);
}
