#include "fatalities/FatalityJokerGrenade.h"

#include "core/GlobalSettings.h"
#include "core/WeaponType.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/SceneStage.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"
#include "weapons/JokerGrenade.h"

static const NamedComponent<FatalityJokerGrenade> ADDED;

void FatalityJokerGrenade::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    WeaponGeneral* weapon = ThrownWeapon(infoCollision);
    const bool isEdible = weapon && weapon->WeaponType() == WeaponType::JokerGrenade;
    const bool isAtMouth = startFatalityUtilityBone.Get() == Head();
    if (!GlobalSettings::AllowBreakPart || (isEdible && isAtMouth))
        Swallow(isEdible ? weapon : nullptr);
    else
        ExplodeCharacter(true);
}

void FatalityJokerGrenade::Swallow(WeaponGeneral* weapon)
{
    isMoveGrenade = true;
    currentTimeMoveGrenade = 0;
    AudioManager::PlayAudioWithKey("joker_grenade_fatality_eat");
    if (!weapon)
        return;
    grenade = weapon;
    if (auto* joker = weapon->As<JokerGrenade>())
        joker->SetDisableExplode(true);
    weapon->Disabled(true);
    weapon->GetTransform()->SetParent(CachedMouth());
    grenadeStartPosition = weapon->GetTransform()->LocalPosition();
    grenadeStartScale = weapon->GetTransform()->LocalScale();
}

Transform* FatalityJokerGrenade::CachedMouth()
{
    if (!cachedMouth)
    {
        SkeletonAnimation* skeleton = CachedManager()->CharacterAnimation();
        SceneObject* mouth = SceneObject::Create(MOUTH_BONE, skeleton->GetTransform());
        mouth->Add<BoneFollower>()->Follow(skeleton, MOUTH_BONE);
        cachedMouth = mouth;
    }
    return cachedMouth;
}

void FatalityJokerGrenade::UpdateFatality(float deltaTime)
{
    if (!isActive)
        return;
    if (isExplode)
        FatalityBase::UpdateFatality(deltaTime);
    if (isMoveGrenade)
        MoveGrenade(deltaTime);
}

void FatalityJokerGrenade::MoveGrenade(float deltaTime)
{
    constexpr float haste = 0.2f; // seconds; the victim burps or bursts this long before the animation ends
    currentTimeMoveGrenade += deltaTime;
    const float left = std::max(1 - currentTimeMoveGrenade / timeMoveGrenade, 0.0f);
    if (grenade)
    {
        grenade->GetTransform()->SetLocalPosition(grenadeStartPosition * left);
        grenade->GetTransform()->SetLocalScale(grenadeStartScale * left);
    }
    if (currentTimeMoveGrenade < timeMoveGrenade)
        return;
    isMoveGrenade = false;
    const Animation* balloon = CachedManager()->AnimationGrenade();
    StartAnimation(balloon);
    CoroutineAnimationFinished(balloon ? balloon->duration - haste : 0);
    AudioManager::PlayAudioWithKey("joker_grenade_fatality_eat_finished");
    AudioManager::PlayAudioWithKey("fatality_pulse");
    if (view)
        view->Show(closeStage, balloon ? balloon->duration - haste : 0);
}

Routine FatalityJokerGrenade::CoroutineAnimationFinished(float delay)
{
    constexpr float retreat = 0.3f; // seconds
    co_await Seconds(delay);
    if (view)
        view->Show(stage, retreat);
    ExplodeCharacter(false);
    const Ref<RigidBody> trunk = Victim()->RagdollRigidbody(CharacterBase::BODY_BONE_NAME);
    if (!trunk)
        co_return;
    trunk->SetKinematic(true);
    co_await Seconds(delayDropLegs);
    if (trunk)
        trunk->SetKinematic(false);
}

void FatalityJokerGrenade::ExplodeCharacter(bool withLegs)
{
    FatalityBase::PlayCrowdHappySound();
    AudioManager::PlayAudioWithKey("joker_grenade_fatality_explode");
    isExplode = true;
    if (!GlobalSettings::AllowBreakPart)
    {
        Burp();
        return;
    }

    BodyBurst burst{.force = explodeCharacterForce, .isTornApart = false};
    if (withLegs)
        burst.trunkVelocity = {0, explodeCharacterForce, 0};
    else
    {
        GoLimp();
        for (const BoneFollower* leg : CachedManager()->GetUtilityBonesLegs())
            if (RigidBody* part = PartAt(leg))
                burst.spared.push_back(part);
    }
    BurstBody(burst);
    if (FatalityEffect* effects = CachedEffect(); effects && Body())
    {
        const Vector3 position = Body()->GetTransform()->Position();
        effects->EmitAcidEffect(Victim()->CharacterType(), GetTransform(), position, {});
        effects->EmitExplodeEffect(Victim()->CharacterType(), GetTransform(), position, {});
        if (const RigidBody* trunk = Victim()->RagdollRigidbody(CharacterBase::BODY_BONE_NAME); trunk && !withLegs)
            effects->EmitFireEffect(Victim()->CharacterType(), trunk->GetTransform(), position, {});
    }
    if (!withLegs)
        MarkWound();
    EmitSplashPair(Head());
    EmitSplashPair(Body());
}

void FatalityJokerGrenade::Burp()
{
    FatalityEffect* effects = CachedEffect();
    if (!effects)
        return;
    const Vector3 mouth = CachedMouth()->Position();
    EmitPop(mouth);
    effects->EmitAcidEffect(Victim()->CharacterType(), GetTransform(), mouth, {});
    Shake(0.3f, 8);
    ShowStars();
}
