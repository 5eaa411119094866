#include "fatalities/FatalityBreak.h"

#include "core/GlobalSettings.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/FatalityMask.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

#include <algorithm>

static const NamedComponent<FatalityBreak> named;

void FatalityBreak::StartFatality(const CollisionInfo& infoCollision)
{
    if (isActive)
        return;
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    BreakPartOnStart(infoCollision);
    ShowStars();
}

void FatalityBreak::PlayFatalityStartSound()
{
    FatalityBase::PlayFatalityStartSound();
    AudioManager::PlayAudioWithKey("fatality_break");
}

void FatalityBreak::BreakPart(const CollisionInfo& infoCollision)
{
    BreakPart(infoCollision.otherCollider, CachedManager()->GetUtilityBone(infoCollision.otherCollider.Get()));
}

void FatalityBreak::BreakPart(BoneFollower* utilityBone)
{
    BreakPart(CachedManager()->GetCollider(utilityBone), utilityBone);
}

void FatalityBreak::BreakHead()
{
    BreakPart(Head());
    EmitSplashPair(Head());
}

void FatalityBreak::BreakPart(Collider* partCollider, BoneFollower* utilityBone)
{
    constexpr float maxSpin = 15; // radians/s
    const bool isTorn = utilityBone && std::find(breakBonesNames.begin(), breakBonesNames.end(),
                                                 utilityBone->BoneName()) != breakBonesNames.end();
    if (!GlobalSettings::AllowBreakPart || !utilityBone || utilityBone == Body() || isTorn)
        return;
    breakBonesNames.push_back(utilityBone->BoneName());

    const Vector3 position = utilityBone->GetTransform()->Position();
    const Vector2 way = (position - Body()->GetTransform()->Position()).XY();
    RigidBody* part = Victim()->RagdollRigidbody(utilityBone->BoneName());
    if (part)
    {
        part->SetMaxAngularVelocity(maxSpin);
        part->SetVelocity(Vector3(way).Normalized() * Random::Game.Range(300, 500));
        part->SetAngularVelocity({0, 0, Random::Game.Range(5, maxSpin)});
        part->SetConstraints(inPicturePlane);
    }

    const Bone* bone = CachedManager()->CharacterAnimation()->GetSkeleton().FindBone(utilityBone->BoneName());
    const BoneFollower* wound =
        bone && bone->parent ? CachedManager()->GetUtilityBone(bone->parent->data->name) : nullptr;
    if (FatalityEffect* effects = CachedEffect())
        effects->EmitBloodEffect(Victim()->CharacterType(), (wound ? wound : Body())->GetTransform(), position,
                                 {0, 0, way.Angle()});
    if (FatalityMask* mask = CachedMask())
        mask->Activate(partCollider, utilityBone);
    BreakAllJoint(part);
}
