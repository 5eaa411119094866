#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// The thrown spinner becomes a growing blade. The victim circles round it, closer and closer, and it cuts off one part
// after another, the trunk last.
class FatalitySpinner : public FatalityBase
{
public:
    static constexpr std::string_view RAGDOLL_HEAD_PART_NAME = "head";
    static constexpr float RAGDOLL_RIGIDBODY_VELOCITY_BORDER = 100; // units/s

    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;

private:
    enum class State
    {
        Waiting,
        Spinning,
        Stopped, // the rotation has ended
        Sorted   // the trunk has been cut off
    };

    void GrowBlade(float deltaTime);
    void BeginRotation();
    void Rotate(float deltaTime);
    void EndRotation();
    void RemoveBlade();
    void CutWhatItTouches();
    void CutOff(RigidBody* part);
    void RemoveDependentRigidbodiesFromRotation(const RigidBody* part);

    // Template values
    float collisionRadiusBegin = 0.01f, collisionRadiusEnd = 100; // the blade's reach, units
    float collisionRadiusChangeDuration = 2; // seconds
    Curve collisionRadiusChangeCurve; // growth (0 to 1) over time (0 to 1)
    float onlyBodyColliderRelativeRadius = 0.05f; // share of the reach within which the trunk is cut off
    AssetLink collisionEffectPrefab, removePartEffectPrefab;
    float delayBeforeRotation = 2, delayAfterRotation = 5; // seconds
    float rotationVelocity = 90; // degrees/s
    float rotationDuration = 5;  // seconds at most
    float forceAfterCollision = 3000, forceBodyAfterCollision = 0; // units/s

    Vector3 centre;
    Ref<SceneObject> collisionEffect;
    std::vector<Ref<RigidBody>> rotatingCharacterRigidbodies; // not yet cut off
    float reach = 0;             // units
    float growthTime = 0, waitingTime = 0, rotationTime = 0; // seconds
    float startRadius = 0, startAngle = 0, startTurn = 0; // of the trunk, in units and degrees
    float side = 1; // -1: clockwise
    State state = State::Waiting;

    REFLECT(FatalitySpinner, collisionRadiusBegin, collisionRadiusEnd, collisionRadiusChangeDuration,
            collisionRadiusChangeCurve, onlyBodyColliderRelativeRadius, collisionEffectPrefab, removePartEffectPrefab,
            delayBeforeRotation, delayAfterRotation, rotationVelocity, rotationDuration, forceAfterCollision,
            forceBodyAfterCollision)
};
