#include "fatalities/FatalityBrick.h"

#include "core/ObserverPhysics.h"
#include "duel/Ground.h"
#include "duel/Level.h"
#include "engine/ComponentNames.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "fatalities/FatalityBase.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/Character.h"
#include "sound/AudioManager.h"

#include <algorithm>

static const NamedComponent<FatalityBrick> ADDED;
static const NamedComponent<FatalityArrowHuntress> ADDED;
static const NamedComponent<FatalityRocket> ADDED;
static const NamedComponent<FatalityTNT> ADDED;

void FatalityBrick::ReadRow(TableRow& row)
{
    gravity = true;
    solidShare = 0.7f; // the collider is smaller than the picture, so that heaps have no gaps
    SceneProp::ReadRow(row);
}

FatalityBase* FatalityBrick::Scene() const { return Owner()->GetInParents<FatalityBase>(); }
FatalityManager* FatalityBrick::CachedManager() const { return Owner()->GetInParents<FatalityManager>(); }

void FatalityBrick::AddTrail()
{
    trail = FatalityEffect::EmitEffect(brickTrailEffectPrefab, GetTransform(), GetTransform()->Position(), {});
}

void FatalityBrick::OnFirstFrame()
{
    constexpr float maxSpin = 4; // radians/s
    Owner()->Get<RigidBody>()->SetAngularVelocity({0, 0, Random::Game.Range(-maxSpin, maxSpin)});
    AddTrail();
    observer = Owner()->Add<ObserverPhysics>();
    observer->EventCollisionEnter += {this, &FatalityBrick::ObserverPhysics_EventCollisionEnter};
    observer->EventTriggerEnter += {this, &FatalityBrick::ObserverPhysics_EventTriggerEnter};
}

void FatalityBrick::RemoveEventHandlers()
{
    if (!observer)
        return;
    observer->EventCollisionEnter.Clear();
    observer->EventTriggerEnter.Clear();
}

void FatalityBrick::ObserverPhysics_EventTriggerEnter(Collider* other)
{
    if (trail)
        trail->Destroy();
    if (CachedManager()->WithCharacterCollision(other) && !isCharacterDamaged)
        StrikeCharacter(other);
}

void FatalityBrick::StrikeCharacter(Collider* part)
{
    isCharacterDamaged = true;
    BoneFollower* bone = CachedManager()->GetUtilityBone(part);
    const bool isTorn =
        bone && std::find(breakBonesNames.begin(), breakBonesNames.end(), bone->BoneName()) != breakBonesNames.end();
    if (bone && bone != CachedManager()->GetUtilityBoneBody() && !isTorn && Random::Game.Chance(breakProbability))
    {
        breakBonesNames.push_back(bone->BoneName());
        Scene()->TearOff(part, bone);
    }
    Owner()->Get<Collider>()->SetTrigger(false);
}

// The effect, sound and shake of the landing come only at the first contact with the ground.
void FatalityBrick::ObserverPhysics_EventCollisionEnter(const Collision& collision)
{
    ObserverPhysics_EventTriggerEnter(collision.otherCollider);
    if (isCollided || !collision.otherCollider->Owner()->GetInParents<Ground>())
        return;
    isCollided = true;
    Level* level = CachedManager()->GetLevel();
    if (!collision.points.empty())
        FatalityEffect::EmitEffect(brickCollisionEffectPrefab, level->FXsTransform(), collision.points.front(), {});
    RemoveEventHandlers();
    if (soundCollisionName.empty())
        return;
    AudioManager::StopAudioWithKey("blood_fountain_loop");
    AudioManager::PlayAudioWithKey(soundCollisionName);
    level->ShakeCamera({.duration = 0.5f, .amplitude = 5});
}

// ---- Arrows and rockets ----

void FatalityArrowHuntress::OnFirstFrame()
{
    GetTransform()->SetRight(Owner()->Get<RigidBody>()->Velocity());
    AddTrail();
    AudioManager::PlayAudioWithKey("rocket_activation");
}

void FatalityArrowHuntress::OnCollisionEnter(const Collision& collision)
{
    if (trail)
        trail->Destroy();
    constexpr float depth = 20; // units
    Owner()->Get<Collider>()->SetSolid(false);
    Owner()->Get<RigidBody>()->SetKinematic(true);
    if (!collision.points.empty())
        GetTransform()->SetPosition(collision.points.front() -
                                    GetTransform()->Right() * (Picture()->LocalBounds().Max().x - depth));
    GetTransform()->SetParent(collision.otherCollider->GetTransform());
}

void FatalityRocket::OnFirstFrame()
{
    if (isPointed)
        GetTransform()->SetRight(Owner()->Get<RigidBody>()->Velocity());
    AddTrail();
    AudioManager::PlayAudioWithKey("rocket_activation");
}

void FatalityRocket::OnCollisionEnter(const Collision& collision)
{
    if (hasLanded)
        return;
    hasLanded = true;
    if (trail)
        trail->Destroy();
    FatalityEffect::EmitEffect(brickCollisionEffectPrefab, GetTransform()->Parent(), GetTransform()->Position(), {});
    AudioManager::StopAudioWithKey("rocket_activation");
    OnCollision(collision.otherCollider);
    AudioManager::PlayAudioWithKey("rocket_explosion");
    OnShellCollide();
}

void FatalityRocket::OnCollision(Collider* part)
{
    if (isExplosionAvailable && part->Owner()->GetInParents<Character>())
    {
        Scene()->BlowApart(explodeForce, part);
        OnExplode();
    }
    if (isPointed)
        Owner()->SetActive(false);
}

void FatalityRocket::ExplodeRocket()
{
    isExplosionAvailable = false;
    CachedManager()->CharacterAnimation()->State().SetAnimation(0, CachedManager()->AnimationGuillotinePose(), true);
}

// ---- Dynamite ----

void FatalityTNT::OnFirstFrame()
{
    FatalityBrick::OnFirstFrame();
    Scene()->PlayLoop("arrow_firework_idle");
    observerPhysics = Owner()->Add<ObserverPhysics>();
    observerPhysics->EventCollisionEnter += {this, &FatalityTNT::Clunk};
}

void FatalityTNT::Clunk(const Collision&)
{
    AudioManager::PlayAudioWithKey("mjolnir_ground_collision");
    observerPhysics->EventCollisionEnter.Clear();
}
