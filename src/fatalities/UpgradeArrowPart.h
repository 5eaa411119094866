#pragma once

#include "core/AssetLink.h"
#include "core/FighterTypes.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "fatalities/SceneProp.h"

class CharacterBase;

// An arrow that always hits the victim and sticks in him.
class UpgradeArrowPart : public SceneProp
{
public:
    Event<> OnArrowInterrupted; // the flight has ended

    Routine ShotArrow(Ref<CharacterBase> victim, float time, bool isForceNeeded); // `time` in seconds

private:
    void StickIn(CharacterBase* victim, bool isForceNeeded);

    // Template values
    float hitForce = 100000; // thousands of kg * units/s²
    AssetLink bloodEffectPrefab, trailEffectPrefab;
    DecalType decalType{};

    REFLECT(UpgradeArrowPart, hitForce, bloodEffectPrefab, trailEffectPrefab, decalType)
};
