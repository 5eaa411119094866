#pragma once

#include "core/FighterTypes.h"
#include "fatalities/FatalityBase.h"

// Base of the scenes in which the victim dies of fire, acid, electricity or ice. He vanishes, and an effect shows what
// is left of him.
class FatalityElement : public FatalityBase
{
public:
    void AnimationEnd(const Animation* animation) override;

protected:
    using Remains = void (FatalityEffect::*)(CharacterType type, Transform* parent, Vector3 position, Vector3 euler);
    Routine VanishAtTheEndOf(const Animation* death, Remains remains);
    void Vanish();
    void Leave(Remains remains); // shows the remains where the victim stands
    virtual void OnVanished() {}
};
