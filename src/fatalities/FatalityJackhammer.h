#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// A drill rises under the victim, shakes him on its point and pulls him into the ground. Then a mole looks out.
class FatalityJackhammer : public FatalityBase
{
public:
    static constexpr std::string_view CHARACTER_GET_UP_EVENT_NAME = "Get_Up", BLOOD_EFFECT_EVENT_NAME = "FX_Blood",
                                      CHARACTER_EXPLODE_EVENT_NAME = "Character_Explode";

    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void ExplodeCharacter(bool isNeedBloodEffects) override;

private:
    Routine StartDrill();
    Routine StartBloodEffects();
    void Drill_State_Event(int32_t track, const EventData* event);
    void PinHead();

    // Template values
    float drillDelay = 0; // seconds
    float explodeCharacterForce = 0; // units/s
    AssetLink bloodEffectPrefab, headBloodEffectPrefab;
    Ref<SceneProp> drillPrefab;
    float delayBetweenBloodEffects = 0; // seconds
    int32_t bloodEffectCount = 0;
    Ref<SceneProp> headPrefab; // looks out of the ground after the victim has burst

    Ref<SceneProp> drill;

    REFLECT(FatalityJackhammer, drillDelay, explodeCharacterForce, bloodEffectPrefab, headBloodEffectPrefab,
            drillPrefab, delayBetweenBloodEffects, bloodEffectCount, headPrefab)
};
