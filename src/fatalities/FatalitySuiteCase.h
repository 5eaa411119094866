#pragma once

#include "fatalities/FatalityDumpedSign.h"

// His lucky day: notes come down, then bundles, then the suitcase. Rich, for a moment.
class FatalitySuiteCase : public FatalityDumpedSign
{
public:
    static constexpr SoundKey BLOOD_SOUND_KEY = "blood_fountain_loop";

    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StruckAgain(const CollisionInfo& infoCollision) override;
    void UpdateFatality(float deltaTime) override;
    void ExplodeCharacter(bool isNeedBloodEffects) override;

protected:
    void ObserverPhysics_EventTriggerEnter(Collider* other) override;

private:
    Routine RainMoney();

    // Template values
    std::vector<Ref<FatalityBricks>> fatalitiesBricksPrefabs; // one after the other
    AssetLink moneyFlightEffectPrefab;
    float fatalityDelay = 0, delayBetweenBricks = 0; // seconds
    float moneyEffectHeight = 0; // units over the body
    float effectMultiplier = 0; // splashes at the impact

    Routine money;

    REFLECT(FatalitySuiteCase, fatalitiesBricksPrefabs, moneyFlightEffectPrefab, fatalityDelay, delayBetweenBricks,
            moneyEffectHeight, effectMultiplier)
};
