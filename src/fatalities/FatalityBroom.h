#pragma once

#include "fatalities/FatalityBase.h"

class SpringLift;

// Laughter overhead: a skull in a hat. He floats towards its teeth; gulp; too sour.
class FatalityBroom : public FatalityBase
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void PlayFatalityStartSound() override;

private:
    void ShowSkull();
    Routine BurstInMouth();
    Routine FlyOff(); // offended

    // Template values
    float fatalityAnimationDelay = 2; // seconds until the skull appears
    float jointSpeedPerFrame = 1.65f; // units a step
    Ref<SceneProp> skullAnimationPrefab;
    float skullPositionOffset = 500;      // units over him
    float skullMouthPositionOffset = 200; // units that he rises
    float skullLeftCharacterUnderOffset = 0; // depth, over the left fighter

    Ref<SceneProp> skull;
    Ref<SpringLift> lift;
    float raiseStartPosition = 0; // his height on the ground
    bool isInMouth = false;

    REFLECT(FatalityBroom, fatalityAnimationDelay, jointSpeedPerFrame, skullAnimationPrefab, skullPositionOffset,
            skullMouthPositionOffset, skullLeftCharacterUnderOffset)
};
