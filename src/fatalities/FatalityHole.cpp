#include "fatalities/FatalityHole.h"

#include "core/Scheduler.h"
#include "duel/Level.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"
#include "sound/SoundObject.h"

static const NamedComponent<FatalityHole> named;

void FatalityHole::StartFatality(const CollisionInfo& infoCollision)
{
    constexpr float haste = 0.2f; // seconds
    FatalityBase::StartFatality(infoCollision);
    const Animation* leaving = CachedManager()->AnimationHole();
    StartAnimation(leaving);
    const float duration = leaving ? leaving->duration : 0;
    CoroutineAnimationFinished(duration - haste, delayBeforeStart - duration - haste);
}

Routine FatalityHole::CoroutineAnimationFinished(float delayAnimation, float delayFatalityEffect)
{
    holePosition = Victim()->HeadColliderBody()->GetTransform()->Position();
    holeEffect = FatalityEffect::EmitEffect(holeEffectPrefab, CurrentLevel()->GetTransform(), holePosition, {});
    if (holeEffect && Victim()->IsFlipped())
        holeEffect->SetLocalScale({-1, 1, 1});
    AudioManager::PlayAudioWithKey("turtle_shell_activation");
    AudioManager::PlayAudioWithKey("magic_arrow_activation_1");
    AudioManager::PlayAudioWithKey("magic_arrow_fatality_2");
    Scheduler::Instance()->CallMethodWithDelay(
        this, [] { AudioManager::StopAudioWithKey("magic_arrow_fatality_2"); }, delayFatalityEffect);
    co_await Seconds(delayAnimation);

    CachedManager()->CharacterAnimation()->Owner()->SetActive(false);
    co_await Seconds(1);
    AudioManager::PlayAudioWithKey("magic_arrow_fatality_1");
    co_await Seconds(delayFatalityEffect - 1);
    CrashCharacter();
}

Routine FatalityHole::CrashCharacter()
{
    constexpr float halfVolume = 0.5f;
    AudioManager::PlayAudioWithKey("turtle_shell_activation");
    AudioManager::PlayAudioWithKey("frozen_spear_fatality_explode_4", [](SoundObject* sound) {
        if (sound)
            sound->SetVolume(halfVolume);
    });
    EmitSplashPair(Head());
    for (int32_t splash = 0; splash < bloodEffectMultiplier; splash++)
        EmitSplashPair(Body());
    Shake(1, 5);
    co_await Seconds(0.1f);
    FatalityBase::PlayCrowdHappySound();
}

void FatalityHole::StopFatality()
{
    FatalityBase::StopFatality();
    StopAnimation(currentAnimation);
    AudioManager::StopAudioWithKey("magic_arrow_fatality_2");
    if (holeEffect)
        holeEffect->Destroy();
}
