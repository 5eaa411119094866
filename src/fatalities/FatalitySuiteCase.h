#pragma once

#include "fatalities/FatalityDumpedSign.h"

// Money rains on the victim, and then a suitcase falls. For the weapons Cat and Dog, cats and dogs rain instead.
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
    std::vector<Ref<FatalityBricks>> fatalitiesBricksPrefabs; // started one after the other
    AssetLink moneyFlightEffectPrefab;
    float fatalityDelay = 0, delayBetweenBricks = 0; // seconds
    float moneyEffectHeight = 0; // units over the body
    float effectMultiplier = 0; // number of splashes when the suitcase strikes

    Routine money;

    REFLECT(FatalitySuiteCase, fatalitiesBricksPrefabs, moneyFlightEffectPrefab, fatalityDelay, delayBetweenBricks,
            moneyEffectHeight, effectMultiplier)
};
