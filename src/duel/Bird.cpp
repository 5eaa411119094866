#include "duel/Bird.h"

#include "core/Scheduler.h"
#include "duel/LevelBirdsHunt.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "engine/Table.h"
#include "fighters/SkeletonRagdoll.h"
#include "progression/StatisticsManager.h"
#include "screens/TutorialManager.h"
#include "sound/AudioManager.h"
#include "sound/SoundObject.h"

static const ObjectTemplate ADDED(LevelObjectType::Bird, &Bird::MakeTemplate);

constexpr std::string_view kinds[] = {"actors/pigeon", "actors/parrot"};

SceneObject* Bird::MakeTemplate()
{
    SceneObject* object = SceneObject::CreateTemplate("Bird");
    auto* bird = object->Add<Bird>();
    object->Add<RigidBody>()->SetKinematic(true);

    // Together, the two skeletons hold the pictures of both kinds, so that no bird has to read a file later.
    const auto addSkeleton = [object](std::string_view name, std::string_view look) {
        auto* skeleton = SceneObject::CreateTemplate(name, object)->Add<SkeletonAnimation>();
        skeleton->SetData(SkeletonData::Load(std::string(look)));
        skeleton->sortingLayer = SortingLayer::Character;
        return skeleton;
    };
    bird->birdSkeletonAnimationFly = addSkeleton("Fly", kinds[0]);
    bird->birdSkeletonAnimationFly->isSelfAdvancing = false;
    bird->birdSkeletonAnimationDead = addSkeleton("Dead", kinds[1]);
    auto* ragdoll = bird->birdSkeletonAnimationDead->Owner()->Add<SkeletonRagdoll>();
    ragdoll->startingBoneName = "body";
    ragdoll->stopBoneNames = {"wing_far", "leg", "tail", "head", "wing"}; // these stay animated, outside the ragdoll
    bird->birdRagdollDead = ragdoll;

    SceneObject* body = SceneObject::CreateTemplate("Body", object);
    auto* collider = body->Add<SphereCollider>();
    collider->SetSphere({}, 30);
    bird->bodyCollider = collider;

    bird->type = LevelObjectType::Bird;
    TableReader::ReadOwnRecord(bird->GetType().fields(bird));
    return object;
}

void Bird::OnCreate()
{
    birdSkeletonAnimationFly->isVisible = true;
    birdSkeletonAnimationDead->isVisible = false;
}

void Bird::Init(LevelBirdsHunt* newLevel)
{
    FlyingObject::Init(newLevel);
    const std::string kind(kinds[Random::Looks.Int(0, std::size(kinds))]);
    for (SkeletonAnimation* skeleton : {birdSkeletonAnimationFly.Get(), birdSkeletonAnimationDead.Get()})
        skeleton->SetData(SkeletonData::Load(kind));
    birdSkeletonAnimationFly->State().SetAnimation(0, "fly", true);
}

void Bird::UpdateObject(float deltaTime)
{
    if (isKilled)
        return;
    if (!isFlying)
    {
        isKilled = true;
        AddTime(Random::Game.Range(timeAddMin, timeAddMax));
        Scheduler::Instance()->CallMethodWithDelay(this, [this] { EmitMeat(); }, destroyBirdDelay);
        return;
    }
    flyTime += deltaTime;
    if (flyTime > currentPeriod)
    {
        flyTime -= currentPeriod;
        DrawWave();
    }
    birdSkeletonAnimationFly->Advance(deltaTime);
    FlyingObject::UpdateObject(deltaTime);
}

void Bird::DamageApplied(FlyingObjectDamageType damageType, Vector2 direction)
{
    if (isFlying)
        Fall(direction);
    AnimationState& state = birdSkeletonAnimationDead->State();
    if (damageType == FlyingObjectDamageType::Electricity)
        state.SetAnimation(0, "shock", true);
    else if (damageType == FlyingObjectDamageType::Fire)
        state.SetAnimation(0, "fire", false);
}

void Bird::Fall(Vector2 direction)
{
    level->IncreaseScore(1);
    ShowEffect(bloodEffect, GetTransform()->Position());
    AudioManager::PlayAudioWithKey("bird_hit", [pitch = level->HitPitch()](SoundObject* sound) {
        if (sound)
            sound->SetPitch(pitch);
    });
    isFlying = false;
    startPosition = GetTransform()->Position().XY();
    birdSkeletonAnimationFly->State().ClearTracks();
    birdSkeletonAnimationFly->isVisible = false;
    birdSkeletonAnimationDead->isVisible = true;
    birdSkeletonAnimationDead->State().SetAnimation(0, "fall", false);

    birdRagdollDead->SetColliderLayer(Layer::IgnoreCharacterCollisions);
    birdRagdollDead->Apply();
    if (RigidBody* root = birdRagdollDead->RootRigidbody())
    {
        const float spin = Random::Looks.Range(-8, 8); // radians/s
        root->SetVelocity(direction.Normalized() * Random::Game.Range(velocityImpulseMin, velocityImpulseMax));
        root->SetAngularVelocity({0, 0, spin});
        bodyCollider->SetTrigger(true); // explosions still find the bird, but nothing bounces off it
        bodyCollider->Owner()->SetParent(root->GetTransform());
    }
}

void Bird::ApplyDamage(CollisionInfo& info)
{
    DamageApplied(FlyingObjectDamageType::None, info.direction.XY());
    TutorialManager::Instance()->SetIsBirdsGameTutorialInProgress(false);
}

void Bird::EmitMeat()
{
    constexpr float puff = 0.08f; // seconds until the effect's first puff hides the bird
    StatisticsManager::Instance()->AddCoins(currentGold, true);
    const RigidBody* root = birdRagdollDead->RootRigidbody();
    ShowEffect(meatEffect, root ? root->GetTransform()->Position() : GetTransform()->Position());
    level->RemoveFlyObject(this);
    Owner()->DestroyAfter(puff);
}
