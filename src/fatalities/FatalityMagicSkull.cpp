#include "fatalities/FatalityMagicSkull.h"

#include "duel/Level.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"
#include "sound/SoundObject.h"

static const NamedComponent<FatalityMagicSkull> ADDED;

void FatalityMagicSkull::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    WearCleanSkeleton();
    StealSoul(infoCollision);
}

// Gives the victim a fresh skeleton, without wounds, cuts and leftovers of earlier animations.
void FatalityMagicSkull::WearCleanSkeleton()
{
    SkeletonAnimation* skeleton = CachedManager()->CharacterAnimation();
    const std::shared_ptr<SkeletonData> clean = SkeletonData::Load(Victim()->SkeletonDataAssetClean());
    if (!clean)
        return;
    skeleton->SetData(clean);
    skeleton->State().SetAnimation(0, CachedManager()->AnimationFace(), true);
    skeleton->Advance(Clock::DeltaTime());
    skeleton->isSelfAdvancing = false;
}

SceneObject* FatalityMagicSkull::Show(const AssetLink& effect, Vector3 position)
{
    return FatalityEffect::EmitEffect(effect, CurrentLevel()->GetTransform(), position, {});
}

Routine FatalityMagicSkull::StealSoul(CollisionInfo blow)
{
    AudioManager::PlayAudioWithKey("magic_skull_fatality_ghost");
    runeEffect = Show(runeEffectPrefab, Victim()->HeadCollider()->GetTransform()->Position());
    co_await Seconds(delayBeforeStart);

    const Animation* rise = CachedManager()->AnimationMagicSkull();
    CachedManager()->CharacterAnimation()->State().SetAnimation(0, rise, false);
    co_await Seconds(rise ? rise->duration / 4 : 0);

    soulStealingEffect =
        Show(soulStealingEffectPrefab, CachedManager()->CharacterAnimation()->GetTransform()->Position());
    AudioManager::PlayAudioWithKey("magic_skull_fatality_explode");
    co_await Seconds(explodeDelay);

    ComeApart(blow);
    AudioManager::StopAudioWithKey("magic_skull_fatality_explode");
    AudioManager::PlayAudioWithKey("rocket_explosion");
    AudioManager::PlayAudioWithKey("frozen_spear_fatality_explode_4", [](SoundObject* sound) {
        if (sound)
            sound->SetVolume(1);
    });
    FatalityBase::PlayCrowdHappySound();
}

void FatalityMagicSkull::ComeApart(const CollisionInfo& blow)
{
    constexpr float spin = 30; // radians/s
    const std::vector<RigidBody*> pieces =
        BurstBody({.force = explodeCharacterForce, .trunkVelocity = {0, explodeCharacterForce, 0}, .trunkSpin = spin});
    for (const RigidBody* piece : pieces)
        FatalityEffect::EmitEffect(burningBodyEffectPrefab, piece->GetTransform(), piece->GetTransform()->Position(),
                                   {});
    Show(freeSoulEffectPrefab, Victim()->GetTransform()->Position());
    EmitSplashPair(CachedManager()->GetUtilityBone(blow.otherCollider.Get()));
    MarkWound();
}

void FatalityMagicSkull::StopFatality()
{
    FatalityBase::StopFatality();
    for (SceneObject* effect : {runeEffect.Get(), soulStealingEffect.Get()})
        if (effect)
            effect->Destroy();
}
