#pragma once

#include "engine/Particles.h"

#include <string>
#include <string_view>
#include <vector>

// One row of effects.json: a particle system that belongs to an effect. Rows with the same effect name play together.
class EffectPart : public ParticleSystem
{
public:
    EffectPart() { atlasName = "effects"; }

    std::string effect;
    Vector2 place; // from the effect's origin, units

private:
    REFLECT(EffectPart, effect, place)
};

// The templates of all effects, created from effects.json on first use. A copy destroys itself when its particles have
// ended.
class EffectsTable
{
public:
    static SceneObject* Find(std::string_view name); // none if the table has no such effect
    static std::vector<std::string> Names();         // in alphabetical order
};
