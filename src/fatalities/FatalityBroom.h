#pragma once

#include "fatalities/FatalityBase.h"

class SpringLift;

// A laughing skull in a hat appears over the victim. He floats up to its mouth; it bites, spits him out and flies away.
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
    Routine FlyOff(); // the skull leaves

    // Template values
    float fatalityAnimationDelay = 2; // seconds until the skull appears
    float jointSpeedPerFrame = 1.65f; // units a step
    Ref<SceneProp> skullAnimationPrefab;
    float skullPositionOffset = 500; // units over the victim
    float skullMouthPositionOffset = 200; // units that the victim rises to the mouth
    float skullLeftCharacterUnderOffset = 0; // the skull's z offset if the victim is the left fighter

    Ref<SceneProp> skull;
    Ref<SpringLift> lift;
    float raiseStartPosition = 0; // height of the victim's trunk before he rises
    bool isInMouth = false;

    REFLECT(FatalityBroom, fatalityAnimationDelay, jointSpeedPerFrame, skullAnimationPrefab, skullPositionOffset,
            skullMouthPositionOffset, skullLeftCharacterUnderOffset)
};
