#pragma once

#include "fatalities/FatalityBreak.h"

#include "core/AssetLink.h"

class Axe;
class SpringLift;

// He floats, and the golden axe circles him: in front of him to the right, behind him to the left. Stuffing flies,
// until both are tired, and fall.
class FatalityHatchetBrutality : public FatalityBreak
{
public:
    void OnEnable() override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void PlayFatalityStartSound() override;

    void TryBreakPart(const CollisionInfo& infoCollision); // the spinning axe has touched a part

private:
    enum class State
    {
        None,
        Up,
        Cut
    };

    void Axe_OnFloor(Axe* axe);
    void RaiseAxe(float deltaTime);
    void Sweep(float deltaTime);
    void TouchParts();
    void CutPart(const CollisionInfo& touch, BoneFollower* bone);
    void ThrowStuffing(Vector3 position);
    void LetBothFall();
    Routine DropAxe();
    Vector3 BodyPosition();

    // Template values
    float fatalityAnimationDelay = 2; // seconds until he rises
    float jointSpeedPerFrame = 1.65f; // units a step
    float raisePositionOffset = 200;  // units that he rises at most
    float biteShakeDuration = 0.05f, biteShakeAmplitude = 0.1f;
    float xOffsetToCharacter = 0;     // units: half the sweep
    float rotationSpeed = 0, minRotationSpeed = 0; // degrees/s: more at his middle, and always
    float axeSpeed = 0, minAxeSpeed = 0;           // units a step, likewise
    float timeMoveToCharacter = 0;                 // seconds of the axe's rise
    float breakBoneChanse = 0, shakeChanse = 0;    // of a touch that cuts, and of a cut that pushes him
    float breakBoneDelay = 0;                      // seconds between two cuts
    float hitForce = 0; // on each unit of the axe's distance from the world's middle
    DecalType decalType{};
    AssetLink bloodEffectPrefab, smallBloodEffectPrefab;
    std::vector<AssetLink> bonesPrefabs; // the stuffing
    float minForceBone = 0, maxForceBone = 0; // units/s
    float endFatalityDelay = 0; // seconds from the start until both fall
    float brutalityEffectDelay = 0;

    Ref<Axe> cachedWeapon;
    Ref<SpringLift> lift;
    State currentWeaponState = State::None;
    Vector3 floorPosition; // where the axe lay
    float raiseTime = 0, breakBoneTime = 0, cuttingTime = 0; // seconds
    int32_t moveDirection = 1;
    bool isBrainsEmitted = false, isBrutalityEffectsAdded = false;

    REFLECT(FatalityHatchetBrutality, fatalityAnimationDelay, jointSpeedPerFrame, raisePositionOffset,
            biteShakeDuration, biteShakeAmplitude, xOffsetToCharacter, rotationSpeed, minRotationSpeed, axeSpeed,
            minAxeSpeed, timeMoveToCharacter, breakBoneChanse, shakeChanse, breakBoneDelay, hitForce, decalType,
            bloodEffectPrefab, smallBloodEffectPrefab, bonesPrefabs, minForceBone, maxForceBone, endFatalityDelay,
            brutalityEffectDelay)
};
