#include "fatalities/FatalityTrashCar.h"

#include "core/GlobalSettings.h"
#include "duel/Level.h"
#include "engine/Template.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/Vehicle.h"
#include "fighters/Character.h"
#include "sound/AudioManager.h"

static const NamedComponent<FatalityTrashCar> ADDED;

void FatalityTrashCar::ReadRow(TableRow& row)
{
    bikePrefab = SceneProp::Take<TrashCar>(row, "bikePrefab");
    FatalityBase::ReadRow(row);
}

void FatalityTrashCar::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    isRight = Victim()->GetTransform()->Position().x < 0;
    driver = Shooter();
    if (driver && bikePrefab)
        StartBike();
}

void FatalityTrashCar::PlayFatalityStartSound() { AudioManager::PlayAudioWithKey("fatality_start"); }

Routine FatalityTrashCar::StartBike()
{
    constexpr float longestRide = 10; // seconds
    co_await Seconds(bikeSoundDelay);
    AudioManager::PlayAudioWithKey("trashcan_upgraded_car_rolling");
    co_await Seconds(delayBike - bikeSoundDelay);
    co_await CoverWinner();
    if (!driver)
        co_return;
    trashCar = Instantiate(bikePrefab.Get(), CurrentLevel()->GetTransform());
    trashCar->SetIsRight(isRight);
    trashCar->OnFrontCollide += {this, &FatalityTrashCar::TrashCar_OnFrontCollide};
    trashCar->OnBackCollide += {this, &FatalityTrashCar::TrashCar_OnBackCollide};
    const float way = bikeSpeed / trashCar->AnimationRideDuration();
    xStartPosition = Victim()->BodyTransform()->Position().x + (isRight ? way : -way);

    driver->GetSkeletonAnimation()->State().ClearTracks();
    driver->GetSkeletonAnimation()->State().SetAnimation(0, ON_BIKE_ANIMATION, false);
    Mount(driver, trashCar->SeatPlace());
    isBikeMove = true;
    Ride(0);
    Shake(longestRide, startShakeAmplitude);
}

void FatalityTrashCar::UpdateFatality(float deltaTime)
{
    FatalityBase::UpdateFatality(deltaTime);
    if (isBikeMove && trashCar)
        Ride(deltaTime);
}

void FatalityTrashCar::Ride(float deltaTime)
{
    timer += deltaTime;
    const float way = timer * bikeSpeed;
    trashCar->SetBikePosition(xStartPosition + (isRight ? -way : way), Victim()->BodyTransform()->Position());
}

void FatalityTrashCar::TrashCar_OnFrontCollide()
{
    ExplodeCharacter(true);
    CurrentLevel()->ShakeCamera({.duration = collisionShakeDuration,
                                 .amplitude = collisionShakeAmplitude,
                                 .isHorizontalOnly = true,
                                 .oneSideDuration = collisionShakeOneSideDuration});
    AudioManager::PlayAudioWithKey("trashcan_upgraded_car_collision");
    if (!driver)
        return;
    AnimationState& state = driver->GetSkeletonAnimation()->State();
    state.SetAnimation(0, ON_BIKE_PUNCH_ANIMATION, false);
    state.AddAnimation(0, IDLE_ANIMATION, true);
}

void FatalityTrashCar::TrashCar_OnBackCollide()
{
    isBikeMove = false;
    trashCar->Actor()->sortingLayer = SortingLayer::UnderCharacter; // so that the victim is drawn in front
    if (driver)
        driver->GetSkeletonAnimation()->sortingLayer = SortingLayer::UnderCharacter;
    ShowStars();
}

// If bodies may not come apart, the victim stays where he lies.
void FatalityTrashCar::ExplodeCharacter(bool)
{
    if (!GlobalSettings::AllowBreakPart)
        return;
    if (FatalityEffect* effects = CachedEffect())
        effects->EmitGUICameraEffects(BrutalityEffectType::Finished);
    BurstApart({.force = explodeCharacterForce, .trunkVelocity = {0, explodeCharacterForce, 0}, .spillsBlood = false});
}

void FatalityTrashCar::StopFatality()
{
    isBikeMove = false;
    FatalityBase::StopFatality();
    PlayCrowdHappySound();
}
