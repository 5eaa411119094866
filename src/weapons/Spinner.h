#pragma once

#include "core/AssetLink.h"
#include "weapons/WeaponGeneral.h"

ENUM(SpinnerState, None = 0, InHand = 1, Flying = 2, BeforeActivation = 3, Activation = 4, AfterActivation = 5,
     Falling = 6, Fatality = 7)

// A tap stops it in the air. There it draws in a fighter nearby, and cuts and shakes him for a while.
class Spinner : public WeaponGeneral
{
public:
    void OnCreate() override;
    void Shoot() override;
    ICollidable* Collided(CollisionInfo& info) override;
    void Disabled(bool forced) override;
    void OnTapActivation() override;
    void OnTriggerEnter(Collider* other) override;

    SpinnerState CurrentSpinnerState() const { return currentSpinnerState; }
    void SetCurrentSpinnerState(SpinnerState value);
    bool IsCollisionColliderEnabled() const { return isCollisionColliderEnabled; }
    void SetIsCollisionColliderEnabled(bool value);
    void ChangeYRotationSpeed(float resultYRotationSpeed, float duration, const Curve& curve);

protected:
    void CompleteTemplate() override;
    void UpdatePhysicalWeapon(float deltaTime) override;

private:
    static constexpr float BEFORE_ACTIVATION_RESULT_ANGLE_X = 90;      // degrees: the disc faces the camera
    static constexpr float EFFECTS_COLLIDER_RADIUS_MULTIPLIER = 0.7f; // of damageRadius

    // Called when a state begins
    void HangInTheAir();
    void CatchNearestCharacter();
    void LetGo();
    void Fall();
    void StartFatality();

    void UpdateActivation(float deltaTime);
    void DrawIn(float deltaTime, float distance);
    void UpdateJolting(float deltaTime, float distanceToCharacter);
    void HitCharacterByRotation();
    void ApplySpinnerDamageAndDecals(Character* character, float damage, Collider* damagedCollider);
    void RotateSpinnerAtXAxis(float deltaTime);
    void RotateSpinnerAtYAxis(float deltaTime);
    void TiltTo(float degrees);

    // Angles in degrees, speeds per second
    Ref<Collider> meshCollider;
    Ref<SphereCollider> collisionCollider; // a trigger; it cuts the body parts that touch it
    Ref<Transform> meshTransform;          // spins about its y axis
    Ref<Transform> rotationXTransform;     // tilts about its x axis
    float startAngleY = 30, startAngleXMin = 15, startAngleXMax = 45;
    float rotationSpeedXFlying = 500, rotationSpeedYFlying = 900;
    float rotationSpeedYBeforeActivationChangeDuration = 0.2f;
    Curve rotationSpeedYBeforeActivationChangeCurve;
    float rotationSpeedYActivation = 1800;
    float rotationSpeedYAfterActivationChangeDuration = 0.2f;
    Curve rotationSpeedYAfterActivationChangeCurve;
    float rotationSpeedYFalling = 360;
    float activationRadius = 500;
    float activationDuration = 2;
    float activationFlySpeed = 500;
    float damageRadius = 50;
    float delayBetweenDamage = 0.2f;
    float damagePerRotationHit = 5;
    AssetLink activationEffectPrefab, rotateHitEffectPrefab;
    int32_t maxEffectsPerHit = 5;
    float beforeActivationDuration = 0.1f;
    float afterActivationFallingDelay = 0.5f;
    float joltingDelay = 0.2f, joltingRadius = 300, joltingOffset = 30;

    SpinnerState currentSpinnerState{};
    float stateTime = 0; // seconds in the present state
    float sumXAngle = 0;
    float beforeActivationStartAngleX = 0;
    Ref<SceneObject> activationEffect;
    Ref<Character> affectedCharacter;
    float currentDelayBetweenDamage = 0;
    int32_t hitEffectsInCurrentFrame = 0; // despite the name, counted since the last damage
    float joltingTimer = 0;
    bool isJoltingForward = false;
    bool isCollisionColliderEnabled = false;

    float currentRotationSpeedY = 0;
    struct
    {
        float begin = 0, end = 0, time = 0, duration = 0;
        Curve curve;
        bool isRunning = false;
    } speedChange;

    REFLECT(Spinner, meshCollider, collisionCollider, meshTransform, rotationXTransform, startAngleY, startAngleXMin,
            startAngleXMax, rotationSpeedXFlying, rotationSpeedYFlying, rotationSpeedYBeforeActivationChangeDuration,
            rotationSpeedYBeforeActivationChangeCurve, rotationSpeedYActivation,
            rotationSpeedYAfterActivationChangeDuration, rotationSpeedYAfterActivationChangeCurve,
            rotationSpeedYFalling, activationRadius, activationDuration, activationFlySpeed, damageRadius,
            delayBetweenDamage, damagePerRotationHit, activationEffectPrefab, rotateHitEffectPrefab, maxEffectsPerHit,
            beforeActivationDuration, afterActivationFallingDelay, joltingDelay, joltingRadius, joltingOffset)
};
