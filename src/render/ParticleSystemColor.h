#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

#include <vector>

class ParticleSystem;

// Gives several particle systems one colour.
class ParticleSystemColor : public Component
{
public:
    Color GetColor(); // white without any system
    void SetColor(const Color& color);

    // Template values
    bool isNeedApplyToAllChildrens = true; // otherwise to those listed
    std::vector<Ref<ParticleSystem>> affectedParticleSystems;

private:
    const std::vector<Ref<ParticleSystem>>& CachedParticleSystems();

    std::vector<Ref<ParticleSystem>> cachedParticleSystems;
    bool isCached = false;

    REFLECT(ParticleSystemColor, isNeedApplyToAllChildrens, affectedParticleSystems)
};
