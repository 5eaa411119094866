#pragma once

#include "core/AssetLink.h"
#include "core/FighterTypes.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "fatalities/SceneProp.h"

class CharacterBase;

// An arrow that always arrives, and stays.
class UpgradeArrowPart : public SceneProp
{
public:
    Event<> OnArrowInterrupted; // it sticks

    Routine ShotArrow(Ref<CharacterBase> victim, float time, bool isForceNeeded); // seconds

private:
    void StickIn(CharacterBase* victim, bool isForceNeeded);

    // Template values
    float hitForce = 100000; // on each unit of its way
    AssetLink bloodEffectPrefab, trailEffectPrefab;
    DecalType decalType{};

    REFLECT(UpgradeArrowPart, hitForce, bloodEffectPrefab, trailEffectPrefab, decalType)
};
