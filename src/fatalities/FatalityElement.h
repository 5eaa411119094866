#pragma once

#include "core/FighterTypes.h"
#include "fatalities/FatalityBase.h"

// The fighter suffers an element, and is gone with a puff: what is left says the last word.
class FatalityElement : public FatalityBase
{
public:
    void StopFatality() override;
    void AnimationEnd(const Animation* animation) override;

protected:
    using Remains = void (FatalityEffect::*)(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    Routine VanishAtTheEndOf(const Animation* death, Remains remains);
    void Vanish();
    void Leave(Remains remains); // where the fighter stands
    virtual void OnVanished() {}
};
