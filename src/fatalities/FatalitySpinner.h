#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// A small wind, then a large one: round the plughole he goes, and the blade in it takes him piece by piece. At the end
// he is sorted.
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
        Stopped, // its time is over
        Sorted   // the trunk is cut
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
    float collisionRadiusBegin = 0.01f, collisionRadiusEnd = 100; // units that the blade reaches
    float collisionRadiusChangeDuration = 2; // seconds
    Curve collisionRadiusChangeCurve; // of the reach, over that time's share
    float onlyBodyColliderRelativeRadius = 0.05f; // of its reach: only so near it cuts the trunk
    AssetLink collisionEffectPrefab, removePartEffectPrefab;
    float delayBeforeRotation = 2, delayAfterRotation = 5; // seconds
    float rotationVelocity = 90; // degrees/s
    float rotationDuration = 5;  // seconds at most
    float forceAfterCollision = 3000, forceBodyAfterCollision = 0; // units/s

    Vector3 centre;
    Ref<SceneObject> collisionEffect;
    std::vector<Ref<RigidBody>> rotatingCharacterRigidbodies; // still whole; the trunk is the first
    float reach = 0;             // units
    float growthTime = 0, waitingTime = 0, rotationTime = 0; // seconds
    float startRadius = 0, startAngle = 0, startTurn = 0; // units, degrees: where and how the trunk was
    float side = 1; // -1: clockwise
    State state = State::Waiting;

    REFLECT(FatalitySpinner, collisionRadiusBegin, collisionRadiusEnd, collisionRadiusChangeDuration,
            collisionRadiusChangeCurve, onlyBodyColliderRelativeRadius, collisionEffectPrefab, removePartEffectPrefab,
            delayBeforeRotation, delayAfterRotation, rotationVelocity, rotationDuration, forceAfterCollision,
            forceBodyAfterCollision)
};
