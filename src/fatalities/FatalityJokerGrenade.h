#pragma once

#include "fatalities/FatalityBase.h"

class WeaponGeneral;

// The grenade goes down the wrong way: hic, he blows up like a balloon, off the ground, and bursts. Where bodies stay
// whole it is a burp, and he is sorry.
class FatalityJokerGrenade : public FatalityBase
{
public:
    static constexpr std::string_view MOUTH_BONE = "mouth";

    void StartFatality(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void StopFatality() override;
    void ExplodeCharacter(bool withLegs) override;
    void PlayCrowdHappySound() override {} // it cheers at the burst
    void AnimationEnd(const Animation*) override {}

private:
    void Swallow(WeaponGeneral* weapon);
    Transform* CachedMouth();
    void MoveGrenade(float deltaTime);
    Routine CoroutineAnimationFinished(float delay);
    void Burp();

    // Template values
    float timeMoveGrenade = 1; // seconds into the mouth
    float delayDropLegs = 0;   // seconds that the legs hang in the air
    float explodeCharacterForce = 0; // units/s
    Vector2 closeStage{400, 400}; // what is seen of him while he grows

    bool isExplode = false; // only then the countdown begins
    bool isMoveGrenade = false;
    float currentTimeMoveGrenade = 0;
    Ref<WeaponGeneral> grenade;
    Vector3 grenadeStartPosition, grenadeStartScale; // in the mouth's space
    Ref<Transform> cachedMouth;

    REFLECT(FatalityJokerGrenade, timeMoveGrenade, delayDropLegs, explodeCharacterForce, closeStage)
};
