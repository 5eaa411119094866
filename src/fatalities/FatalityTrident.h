#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// A fountain shoots up under the victim, and a duck drops onto his head.
class FatalityTrident : public FatalityBase
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StruckAgain(const CollisionInfo& infoCollision) override;
    virtual Routine AnimationFinished(float delay);

protected:
    // Template values
    float explodeDelay = 0; // seconds from the blow
    AssetLink geyserEffectPrefab;
    Ref<SceneProp> duckPrefab;

private:
    void ShowFountain();

    REFLECT(FatalityTrident, explodeDelay, geyserEffectPrefab, duckPrefab)
};
