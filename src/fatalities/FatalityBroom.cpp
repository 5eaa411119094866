#include "fatalities/FatalityBroom.h"

#include "core/Scheduler.h"
#include "duel/Level.h"
#include "engine/Clock.h"
#include "engine/Template.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/SceneProp.h"
#include "fatalities/SceneStage.h"
#include "fatalities/SpringLift.h"
#include "fighters/Character.h"
#include "sound/AudioManager.h"
#include "ui/TweenScale.h"

static const NamedComponent<FatalityBroom> ADDED;

void FatalityBroom::ReadRow(TableRow& row)
{
    skullAnimationPrefab = SceneProp::Take(row, "skullAnimationPrefab");
    FatalityBase::ReadRow(row);
}

void FatalityBroom::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    Scheduler::Instance()->CallMethodWithDelay(this, [this] { ShowSkull(); }, fatalityAnimationDelay);
}

void FatalityBroom::PlayFatalityStartSound() { AudioManager::PlayAudioWithKey("fatality_start"); }

void FatalityBroom::ShowSkull()
{
    const RigidBody* root = Victim()->RootRigidBody();
    raiseStartPosition = root ? root->GetTransform()->Position().y : 0;
    if (skullAnimationPrefab && root)
    {
        const float depth = Victim() == CurrentLevel()->CharacterFirst() ? skullLeftCharacterUnderOffset : 0;
        const Vector3 place = root->GetTransform()->Position() + Vector3(0, skullPositionOffset, depth);
        skull = Instantiate(skullAnimationPrefab.Get(), Place{place, {}}, GetTransform());
        skull->Play("idle", true);
        TweenScale::GrowIn(skull->Owner());
        EmitPop(place);
    }
    constexpr Vector3 neck{130, 0, 0}; // in fact a point beside the hips, so his head hangs down
    lift = SpringLift::Hang(Victim(), GetTransform(), neck);
    isInMouth = !lift;
    if (view)
        view->Follow(nullptr);
    AudioManager::PlayAudioWithKey("witch_fatality");
}

// The scene's countdown begins when the victim is spat out.
void FatalityBroom::UpdateFatality(float deltaTime)
{
    if (isInMouth && !lift)
        FatalityBase::UpdateFatality(deltaTime);
    if (isInMouth || !lift)
        return;
    lift->Rise(jointSpeedPerFrame);
    const RigidBody* root = Victim()->RootRigidBody();
    const float risen = root ? root->GetTransform()->Position().y - raiseStartPosition : skullMouthPositionOffset;
    isInMouth = risen >= skullMouthPositionOffset || lift->Risen() > 2 * skullMouthPositionOffset;
    if (isInMouth)
        BurstInMouth();
}

Routine FatalityBroom::BurstInMouth()
{
    constexpr float taste = 0.5f, spitSpeed = 300; // seconds, units/s
    if (skull)
        skull->Actor()->State().SetAnimation(0, "bite", false);
    AudioManager::PlayAudioWithKey("candy_trident_shark_bite");
    co_await Seconds(taste);

    if (lift)
        lift->Owner()->Destroy();
    if (skull)
        skull->Actor()->State().SetAnimation(0, "idle", true);
    for (RigidBody* part : Victim()->RagdollRigidbodies())
        part->SetVelocity({0, -spitSpeed, 0});
    ExplodeCharacter(true);
    if (FatalityEffect* effects = CachedEffect(); effects && Head())
        effects->EmitBloodEffect(Victim()->CharacterType(), GetTransform(), Head()->GetTransform()->Position(), {});
    ApplyFatalityEffects();
    PlayCrowdHappySound();
    ShowStars();
    if (view)
        view->Follow(Victim()->BodyTransform());
    FlyOff();
}

Routine FatalityBroom::FlyOff()
{
    constexpr float pause = 0.7f, height = 900, duration = 0.8f; // seconds, units, seconds
    co_await Seconds(pause);
    const Vector3 mouth = skull ? skull->GetTransform()->Position() : Vector3();
    for (float time = 0; time < duration && skull; time += Clock::DeltaTime())
    {
        const float risen = time / duration;
        skull->GetTransform()->SetPosition(mouth + Vector3(0, height * risen * risen));
        co_await NextFrame();
    }
    if (skull)
        skull->Owner()->SetActive(false);
    LookCloser(lyingStage);
}

void FatalityBroom::StopFatality()
{
    FatalityBase::StopFatality();
    if (lift)
        lift->Owner()->Destroy();
}
