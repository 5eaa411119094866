#pragma once

#include "engine/Particles.h"

#include <string>
#include <string_view>
#include <vector>

// One row of effects.json: particles that belong to an effect. Rows of one name go off together.
class EffectPart : public ParticleSystem
{
public:
    EffectPart() { atlasName = "effects"; }

    std::string effect;
    Vector2 place; // from the effect's origin, units

private:
    REFLECT(EffectPart, effect, place)
};

// The templates of all effects, made from their table when the first one is asked for. A copy goes when it has ended.
class EffectsTable
{
public:
    static SceneObject* Find(std::string_view name); // none if the table has no such effect
    static std::vector<std::string> Names();         // by alphabet
};
