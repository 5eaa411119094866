#pragma once

#include "fatalities/FatalityBase.h"

class WeaponGeneral;

// The victim swallows the grenade, swells like a balloon and burps. If GlobalSettings::AllowBreakPart is on, he bursts
// instead, and at once if the grenade didn't hit his head.
class FatalityJokerGrenade : public FatalityBase
{
public:
    static constexpr std::string_view MOUTH_BONE = "mouth";

    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void ExplodeCharacter(bool withLegs) override;
    void PlayCrowdHappySound() override {} // the crowd cheers later, when he burps or bursts
    void AnimationEnd(const Animation*) override {}

private:
    void Swallow(WeaponGeneral* weapon);
    Transform* CachedMouth();
    void MoveGrenade(float deltaTime);
    Routine CoroutineAnimationFinished(float delay);
    void Burp();

    // Template values
    float timeMoveGrenade = 1; // seconds until the grenade is in the mouth
    float delayDropLegs = 0;   // seconds that the legs hang in the air
    float explodeCharacterForce = 0; // units/s
    Vector2 closeStage{400, 400}; // units: the camera zooms to this area while he swells

    bool isExplode = false; // he has burped or burst, and the scene's countdown runs
    bool isMoveGrenade = false;
    float currentTimeMoveGrenade = 0;
    Ref<WeaponGeneral> grenade;
    Vector3 grenadeStartPosition, grenadeStartScale; // in the mouth's space
    Ref<Transform> cachedMouth;

    REFLECT(FatalityJokerGrenade, timeMoveGrenade, delayDropLegs, explodeCharacterForce, closeStage)
};
