#pragma once

#include "core/AssetLink.h"
#include "engine/Event.h"
#include "fatalities/SceneProp.h"

class BoneFollower;
class Collider;

// Stands on the ground with both wheels, wherever its front wheel is. Its origin lies ahead of the seat.
class Vehicle : public SceneProp
{
public:
    void ReadRow(TableRow& row) override;
    virtual void SetVehiclePosition(float frontWheelXPosition);
    void SetBikeAngle(float angle); // degrees
    float DistanceBetweenWheels() const;
    void SetIsRight(bool value); // it comes from the right, and drives to the left
    Transform* SeatPlace() const { return seat; }

protected:
    float Side() const { return isRight ? -1.0f : 1.0f; } // where it drives

private:
    // Template values
    Vector2 frontWheelPoint, backWheelPoint, seatPlace; // in its own space
    Vector2 bikePositionOffset; // of its origin from the front wheel's place on the ground
    float distanceBetweenWheels = -1; // units; it tilts as the ground does over up to twice that. Below 0: measured
    Ref<Transform> seat;

    bool isRight = false;

    REFLECT(Vehicle, frontWheelPoint, backWheelPoint, seatPlace, bikePositionOffset, distanceBetweenWheels, seat)
};

class Bike : public Vehicle
{
public:
    void ReadRow(TableRow& row) override;
    void SetBikePosition(float frontWheelXPosition, float deltaTime);

private:
    std::string wheelPicture; // template values
    float frontWheelAngleSpeed = 0; // degrees/s
    Ref<Transform> frontWheelGameObject;

    REFLECT(Bike, wheelPicture, frontWheelAngleSpeed, frontWheelGameObject)
};

// A bin on wheels with a fist on a spring.
class TrashCar : public Vehicle
{
public:
    static constexpr std::string_view TRASH_CAR_ANIMATION_LOOP = "fatality_loop",
                                      TRASH_CAR_ANIMATION_PUNCH = "fatality_punch";

    Event<> OnFrontCollide, OnBackCollide; // with the victim: the punch, and the end of the ride

    void OnFirstFrame() override { Play(TRASH_CAR_ANIMATION_LOOP); }
    float AnimationRideDuration() const;
    void SetBikePosition(float frontWheelXPosition, Vector3 victim);

private:
    void Punch(Vector3 victim);
    void Park();

    // Template values
    float frontReach = 0, backReach = 0; // units ahead of its origin at which it punches, and parks
    Vector2 effectCrashPoint;
    AssetLink crashEffectPrefab, bloodEffectPrefab;

    bool isFirstCollided = false, isParked = false;

    REFLECT(TrashCar, frontReach, backReach, effectCrashPoint, crashEffectPrefab, bloodEffectPrefab)
};
