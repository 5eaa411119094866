#pragma once

#include "core/AssetLink.h"
#include "engine/Event.h"
#include "fatalities/SceneProp.h"

class BoneFollower;
class Collider;

// A vehicle with both wheels on the ground.
class Vehicle : public SceneProp
{
public:
    void OnCreate() override;
    void OnDestroy() override;
    void ReadRow(TableRow& row) override;
    virtual void SetVehiclePosition(float frontWheelXPosition);
    void SetBikeAngle(float angle); // degrees
    float DistanceBetweenWheels() const;
    void SetIsRight(bool value); // true: it comes from the right and drives to the left
    Transform* SeatPlace() const { return seat; }

protected:
    float Side() const { return isRight ? -1.0f : 1.0f; } // the direction that it drives in: -1 left, 1 right

private:
    // Template values
    Vector2 frontWheelPoint, backWheelPoint, seatPlace; // in the vehicle's space
    Vector2 bikePositionOffset; // from the front wheel's place on the ground to the vehicle's origin
    float distanceBetweenWheels = -1; // units; -1: computed from the wheel points
    Ref<Transform> seat;

    bool isRight = false;

    REFLECT(Vehicle, frontWheelPoint, backWheelPoint, seatPlace, bikePositionOffset, distanceBetweenWheels, seat)
};

class Bike : public Vehicle
{
public:
    void OnCreate() override;
    void ReadRow(TableRow& row) override;
    void SetBikePosition(float frontWheelXPosition, float deltaTime);

private:
    // Template values
    std::string wheelPicture;
    float frontWheelAngleSpeed = 0; // degrees/s
    Ref<Transform> frontWheelGameObject;

    REFLECT(Bike, wheelPicture, frontWheelAngleSpeed, frontWheelGameObject)
};

// A rubbish bin on wheels, with a boxing glove on a spring.
class TrashCar : public Vehicle
{
public:
    static constexpr std::string_view TRASH_CAR_ANIMATION_LOOP = "fatality_loop",
                                      TRASH_CAR_ANIMATION_PUNCH = "fatality_punch";

    Event<> OnFrontCollide, OnBackCollide; // sent at the punch, and at the end of the ride

    void OnFirstFrame() override { Play(TRASH_CAR_ANIMATION_LOOP); }
    float AnimationRideDuration() const;
    void SetBikePosition(float frontWheelXPosition, Vector3 victim);

private:
    void Punch(Vector3 victim);
    void Park();

    // Template values
    float frontReach = 0, backReach = 0; // distances to the victim at which it punches, and parks; units
    Vector2 effectCrashPoint;
    AssetLink crashEffectPrefab, bloodEffectPrefab;

    bool isFirstCollided = false, isParked = false;

    REFLECT(TrashCar, frontReach, backReach, effectCrashPoint, crashEffectPrefab, bloodEffectPrefab)
};
