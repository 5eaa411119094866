#pragma once

#include "fatalities/FatalityBase.h"

class SpringLift;
class UpgradeArrowPart;

// He rises; arrows come from the left, from the right: a hedgehog. Four at once; and up, spinning.
class FatalityArrowSimpleUpgrade : public FatalityBase
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void PlayFatalityStartSound() override;

private:
    float GetTimeInterval() const; // until the next single arrow
    Routine Shoot();
    void Shot(int32_t count);
    void ReleaseArrow(bool isForceNeeded);
    void GradedArrowPart_OnArrowInterrupted();
    Routine Burst();

    // Template values
    float fatalityAnimationDelay = 2; // seconds until he rises
    float jointSpeedPerFrame = 1.65f; // units a step
    int32_t maxInterruptedArrowsCount = 15, additionalInterruptedArrowsCount = 4; // all, and the last at once
    float sideShotWeight = 3, bottomShotWeight = 1;
    float sideShotAngle = 60, bottomShotAngle = 60; // degrees: the widths of both sectors
    float shotRadius = 1000;  // units
    float arrowFlyTime = 1;   // seconds
    float additionalInterruptedArrowsDelay = 0.5f; // seconds of nothing before the last
    Ref<UpgradeArrowPart> arrowPrefab;
    float totalShotingTime = 0;        // seconds of all single arrows
    std::vector<float> shotingWeights; // their shares in each part of it
    float biteShakeDuration = 0.05f, biteShakeAmplitude = 0.1f;
    float additionalInterruptedArrowsForce = 0; // up, at the end
    Vector3 additionalInterruptedArrowsAngualarVelocity; // radians/s
    float brutalityEffectDelay = 0;

    Ref<SpringLift> lift;
    int32_t piercedArrowsCount = 0, releasedArrowsCount = 0;
    int32_t arrowDirection = 0; // 1: from the right, -1: from the left; 0 before the first
    bool hasBurst = false;

    REFLECT(FatalityArrowSimpleUpgrade, fatalityAnimationDelay, jointSpeedPerFrame, maxInterruptedArrowsCount,
            additionalInterruptedArrowsCount, sideShotWeight, bottomShotWeight, sideShotAngle, bottomShotAngle,
            shotRadius, arrowFlyTime, additionalInterruptedArrowsDelay, arrowPrefab, totalShotingTime, shotingWeights,
            biteShakeDuration, biteShakeAmplitude, additionalInterruptedArrowsForce,
            additionalInterruptedArrowsAngualarVelocity, brutalityEffectDelay)
};
