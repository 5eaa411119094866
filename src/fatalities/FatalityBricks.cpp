#include "fatalities/FatalityBricks.h"

#include "core/ObserverPhysics.h"
#include "core/Scheduler.h"
#include "engine/ComponentNames.h"
#include "engine/Random.h"
#include "engine/Template.h"
#include "fatalities/FatalityBrick.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "sound/AudioManager.h"

static const NamedComponent<FatalityBricks> ADDED;
static const NamedComponent<FatalityDollarsPiles> ADDED;
static const NamedComponent<FatalityTNTs> ADDED;

void FatalityBricks::ReadRow(TableRow& row)
{
    brickPrefab = Take<FatalityBrick>(row, "brickPrefab");
    SceneProp::ReadRow(row);
}

FatalityManager* FatalityBricks::CachedManager() const { return Owner()->GetInParents<FatalityManager>(); }

FatalityBricks* FatalityBricks::Start(const FatalityBricks* prefab, FatalityBase* scene)
{
    if (!prefab)
        return nullptr;
    auto* rain = Instantiate(prefab, scene->CachedManager()->GetTransform());
    rain->GetTransform()->SetLocalPosition({});
    rain->GetTransform()->SetLocalRotation({});
    rain->StartFatalityBrick(scene->GetTransform());
    return rain;
}

void FatalityBricks::StartFatalityBrick(Transform* parent) { CreateBricks(parent); }

Routine FatalityBricks::CreateBricks(Ref<Transform> parent)
{
    co_await Seconds(brickDelayBeforeStart);
    for (int32_t brick = 0; brick < numberOfBricks && parent; brick++)
    {
        CreateBrick(parent.Get());
        co_await Seconds(delayBetweenBricks);
    }
}

void FatalityBricks::CreateBrick(Transform* parent)
{
    const BoneFollower* body = CachedManager()->GetUtilityBoneBody();
    if (!body || !brickPrefab)
        return;
    const Vector2 offset{Random::Game.Range(brickSpawnPoint.x - brickLeftBorder, brickSpawnPoint.x + brickRightBorder),
                         brickSpawnPoint.y};
    const Vector3 target = body->GetTransform()->Position();
    FatalityBrick* brick = Instantiate(brickPrefab.Get(), Place{target + Vector3(offset), {}}, parent);
    brick->GetTransform()->SetEuler({0, 0, offset.Angle() - 90});
    brick->Throw(isBricksVerticalSpeedNeeded
                     ? Vector3(0, brickStartVerticalSpeed)
                     : FatalityBase::FallVelocity(target + Vector3(offset), target, brickStartVerticalSpeed));
    brick->Scene()->StartAboveView(brick->Owner(), target);
    if (!soundName.empty())
        brick->Owner()->Add<ObserverPhysics>()->EventCollisionEnter += {this, &FatalityBricks::OnBrickCollision};
    bricks.push_back(brick);
}

void FatalityBricks::OnBrickCollision(const Collision&)
{
    if (!isCollided)
        AudioManager::PlayAudioWithKey(soundName);
    isCollided = true;
}

void FatalityBricks::OnEnable()
{
    ListenWhileEnabled(FatalityRocket::OnExplode, &FatalityBricks::FatalityRocket_OnExplode);
}

void FatalityBricks::FatalityRocket_OnExplode()
{
    if (!isExplosionAvailable)
        return;
    isExplosionAvailable = false;
    for (FatalityBrick* brick : bricks)
        if (auto* rocket = brick ? brick->As<FatalityRocket>() : nullptr)
            rocket->ExplodeRocket();
}

void FatalityDollarsPiles::StartFatalityBrick(Transform* parent) { StartMoneyFalling(parent); }

Routine FatalityDollarsPiles::StartMoneyFalling(Ref<Transform> parent)
{
    constexpr float height = 500; // units
    co_await Seconds(delayBeforeMainPile);
    FatalityEffect::EmitEffect(moneyFlightEffectPrefab, GetTransform(), GetTransform()->ToWorld({0, height, 0}), {});
    co_await Seconds(delayBetweenMainPile);
    CreateBricks(parent);
}

void FatalityTNTs::ExplodeAllTNTs()
{
    for (const Ref<FatalityBrick>& brick : bricks)
        if (brick)
        {
            FatalityEffect::EmitEffect(explodeEffectPrefab, GetTransform(), brick->GetTransform()->Position(), {});
            Scheduler::Instance()->CallMethodWithDelay(
                this, [] { AudioManager::PlayAudioWithKey("rocket_explosion"); }, Random::Looks.Unit());
            brick->Owner()->Destroy();
        }
}
