#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

class Crab;

// A crab jumps from a hole in the air onto the victim's head. The head pops, and eyes look out of his collar.
class FatalityCrowbar : public FatalityBase
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StopFatality() override;
    void ExplodeCharacter(bool isNeedBloodEffects) override;
    void PlayCrowdHappySound() override {} // not yet: the crowd cheers when the head pops

private:
    Routine LetCrabJump();
    void StartCoroutineOnTouched();
    Routine CoroutineOnTouched();
    Routine CrabDelete();
    Vector3 PortalPosition();

    // Template values
    float delayCrabAppear = 2, timeBeforeHeadExplode = 2; // seconds
    AssetLink holeFatalityEffectPrefab, explodeEffectPrefab, eyesPrefab;
    Vector3 portalOffset; // from the head
    Ref<Crab> crabPrefab;
    Vector3 eulersAngles{0, 0, 90}; // of the splash, degrees

    Ref<Crab> crab;
    Ref<SceneObject> holeEffect;

    REFLECT(FatalityCrowbar, delayCrabAppear, timeBeforeHeadExplode, holeFatalityEffectPrefab, explodeEffectPrefab,
            eyesPrefab, portalOffset, crabPrefab, eulersAngles)
};
