#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// The shooter drops onto the lying victim elbow first, like a wrestler. Only some of the victim's clothes are left.
class FatalityFoldingChair : public FatalityBase
{
public:
    static constexpr std::string_view DEATH_DRUMMEL_FATALITY = "drummel_fatality", KICK_EVENT = "Down_Fight";

    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void PlayCrowdHappySound() override {} // the crowd cheers later

private:
    Routine PlayScene();
    void DrummelTransposition();
    void Drummel_Event(int32_t track, const EventData* event);
    Routine BurstVictim();
    void SmokeCreation();

    // Template values
    float delayBeforeStart = 3; // seconds
    int32_t bloodEffectMultiplier = 5;
    AssetLink smokeEffectPrefab;
    Vector3 flashOffset; // x: units from the shooter to the smoke on each side
    float drummelfallOffset = -50; // units from the victim
    std::string drummelFallingSound;
    float bodyPartsAppearDelay = 0.2f; // seconds
    float standUpDelay = 0; // seconds before the shooter can get up
    std::vector<AssetLink> leftovers;

    Ref<Character> drummel;

    REFLECT(FatalityFoldingChair, delayBeforeStart, bloodEffectMultiplier, smokeEffectPrefab, flashOffset,
            drummelfallOffset, drummelFallingSound, bodyPartsAppearDelay, standUpDelay, leftovers)
};
