#pragma once

#include "fatalities/FatalityTrident.h"

class BigShark;

// Geysers; he is stood up again; the ground shakes, he looks down. Up he goes, and so does somebody else. Snap, and
// snap again, by the shoes: it keeps him like a toothpick and looks at you.
class FatalityCandyTrident : public FatalityTrident
{
public:
    void ReadRow(TableRow& row) override;
    void StartFatality(const CollisionInfo& infoCollision) override;
    void StruckAgain(const CollisionInfo&) override {} // one shark will do
    void StopFatality() override;
    void PlayFatalityStartSound() override;
    Routine AnimationFinished(float delay) override;

private:
    void ShowGeysers();
    void LetSharkLeap();
    void BigShark_OnBiten();
    void BigShark_OnContacted();
    void HoldInJaws();

    // Template values
    Ref<BigShark> bigSharkPrefab;
    AssetLink waterEffectPrefab;
    float geyserDealy = 0; // seconds from the blow, like the next but one
    int32_t geyserEffectsCount = 0;
    float geyserSpacing = 130; // units
    float geyserShakeDuration = 0, geyserShakeAmplitude = 0;
    float characterRestoreDelay = 0;
    float brutalityEffectDelay = 0;

    Ref<BigShark> bigShark;
    int32_t bitesCount = 0;

    REFLECT(FatalityCandyTrident, bigSharkPrefab, waterEffectPrefab, geyserDealy, geyserEffectsCount, geyserSpacing,
            geyserShakeDuration, geyserShakeAmplitude, characterRestoreDelay, brutalityEffectDelay)
};
