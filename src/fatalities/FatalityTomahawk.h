#pragma once

#include "fatalities/FatalitySatelite.h"

// A tomahawk splits the victim into two whole fighters, who step apart, look at each other and fall over.
class FatalityTomahawk : public FatalitySatelite
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void AnimationEnd(const Animation*) override {} // the victim stays visible

protected:
    void ObserverPhysics_EventTriggerEnter(Collider* other) override;

private:
    void SplitInTwo();
    void GetStuck(Collider* other);
    Routine CleaveCharacter(float timeBeforeCleaving);
    Routine StepAside(Ref<SkeletonAnimation> half, float side);
    void TopplePart(SkeletonAnimation* half, float side) const;

    // Template values
    AssetLink bloodEffectPrefab;
    float speedOfPushingHalfOfCharacter = 400; // units/s
    float timeBeforeCharacterDivideUp = 0.6f; // seconds
    std::string boneForPushing = "head";
    SortingLayer characterCopySortingLayer = SortingLayer::UnderCharacter;

    Ref<SkeletonAnimation> characterCopy;

    REFLECT(FatalityTomahawk, bloodEffectPrefab, speedOfPushingHalfOfCharacter, timeBeforeCharacterDivideUp,
            boneForPushing, characterCopySortingLayer)
};
