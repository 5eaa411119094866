#include "fatalities/FatalityBase.h"

#include "core/GlobalSettings.h"
#include "duel/Level.h"
#include "engine/Scene.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/FatalityMask.h"
#include "fighters/Character.h"
#include "fighters/SkeletonRagdoll.h"
#include "sound/AudioManager.h"

#include <algorithm>

FatalityManager* FatalityBase::CachedManager()
{
    if (!cachedManager)
        cachedManager = Owner()->GetInParents<FatalityManager>();
    return cachedManager;
}

FatalityEffect* FatalityBase::CachedEffect() const { return Owner()->Get<FatalityEffect>(); }
FatalityMask* FatalityBase::CachedMask() const { return Owner()->Get<FatalityMask>(); }

void FatalityBase::StartFatality(const CollisionInfo& infoCollision)
{
    if (isActive)
        return;
    isActive = true;
    currentTime = time;

    FatalityManager* manager = CachedManager();
    manager->CharacterAnimation()->State().SetAnimation(0, manager->AnimationFace(), true);
    startFatalityCollider = infoCollision.otherCollider;
    startFatalityUtilityBone = manager->GetUtilityBone(startFatalityCollider.Get());
    PlayFatalityStartSound();
}

void FatalityBase::UpdateFatality(float deltaTime)
{
    if (!isActive)
        return;
    currentTime -= deltaTime;
    if (currentTime >= 0)
        return;
    isActive = false;
    OnFatalityFinish(this);
}

void FatalityBase::PlayFatalityStartSound()
{
    AudioManager::PlayAudioWithKey("fatality_start");
    PlayCrowdHappySound();
}

// The crowd is silent when the player dies.
void FatalityBase::PlayCrowdHappySound()
{
    const auto* victim = dynamic_cast<const Character*>(CachedManager()->CurrentCharacter());
    if (!victim || !victim->GetLevel()->IsCheeredOver(victim))
        return;
    AudioManager::PlayAudioWithKey("crowd_glee");
    AudioManager::PlayAudioWithKey("crowd_loop");
}

void FatalityBase::StartAnimation(const Animation* animation)
{
    if (!animation || currentAnimation)
        return;
    AnimationState& state = CachedManager()->CharacterAnimation()->State();
    state.OnEvent += {this, &FatalityBase::CurrentManager_CharacterAnimation_state_Event};
    state.SetAnimation(0, animation, false);
    currentAnimation = animation;
}

void FatalityBase::StopAnimation(const Animation* animation)
{
    if (!animation || animation != currentAnimation)
        return;
    CachedManager()->CharacterAnimation()->State().OnEvent -=
        {this, &FatalityBase::CurrentManager_CharacterAnimation_state_Event};
    currentAnimation = nullptr;
}

void FatalityBase::CurrentManager_CharacterAnimation_state_Event(int32_t, const EventData* event)
{
    if (event && event == CachedManager()->AnimationDeathEnd())
        AnimationEnd(currentAnimation);
}

void FatalityBase::AnimationEnd(const Animation*) { CachedManager()->CharacterAnimation()->isVisible = false; }

void FatalityBase::ExplodeCharacter(bool isNeedBloodEffects)
{
    constexpr int32_t inPicturePlane = Freeze::PositionZ | Freeze::RotationX | Freeze::RotationY;

    FatalityManager* manager = CachedManager();
    CharacterBase* character = manager->CurrentCharacter();
    if (!GlobalSettings::AllowBreakPart || !character)
        return;
    character->StartDefaultAnimation();
    character->ApplyCharacterRagdoll(false);

    BoneFollower* bodyBone = manager->GetUtilityBoneBody();
    RigidBody* centre = bodyBone ? character->RagdollRigidbody(bodyBone->BoneName()) : nullptr;
    if (!centre)
        return;
    centre->SetVelocity({0, explodeForce, 0});
    centre->SetConstraints(inPicturePlane);

    const Bone* bone = manager->CharacterAnimation()->GetSkeleton().FindBone(bodyBone->BoneName());
    const std::vector<RigidBody*> parts = character->RagdollRigidbodies();
    for (RigidBody* part : parts)
    {
        if (part == centre)
            continue;
        const Vector3 way = part->GetTransform()->Position() - centre->GetTransform()->Position();
        part->SetVelocity(Vector3(-way.y, way.x, 0).Normalized() * explodeForce);
        part->SetConstraints(inPicturePlane);

        const bool isOnBody = std::any_of(bone->children.begin(), bone->children.end(), [part](const Bone* child) {
            return child->data->name == part->Owner()->Name();
        });
        if (FatalityEffect* effect = CachedEffect(); effect && isNeedBloodEffects && isOnBody)
            effect->EmitBloodEffect(character->CharacterType(), bodyBone->GetTransform(),
                                    part->GetTransform()->Position(), way.XY().Angle());
    }
    for (RigidBody* part : parts)
        BreakSelfJoint(part);
}

void FatalityBase::BreakAllJoint(RigidBody* body)
{
    if (!body)
        return;
    BreakSelfJoint(body);
    BreakRelativeJoint(body);
}

void FatalityBase::BreakSelfJoint(RigidBody* body)
{
    if (auto* joint = body ? body->Owner()->Get<HingeJoint>() : nullptr)
        joint->Destroy();
}

void FatalityBase::BreakRelativeJoint(RigidBody* body)
{
    while (HingeJoint* joint = GetRelativeJoint(body))
        joint->Destroy();
}

HingeJoint* FatalityBase::GetRelativeJoint(RigidBody* body)
{
    const SkeletonRagdoll* ragdoll = CachedManager()->CharacterRagdoll();
    if (!body || !ragdoll)
        return nullptr;
    for (const RigidBody* part : ragdoll->GetRigidbodyArray())
        if (auto* joint = part->Owner()->Get<HingeJoint>(); joint && joint->ConnectedBody() == body)
            return joint;
    return nullptr;
}

void FatalityBase::ShowBrutalityEffect(float delay)
{
    if (isBrutalityShowed || !OnBrutalityShowed.HasSubscribers())
        return;
    isBrutalityShowed = true;
    OnBrutalityShowed(delay);
}
