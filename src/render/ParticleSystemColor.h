#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"
#include "render/ITweenColor.h"

#include <vector>

class ParticleSystem;

// Gives several particle systems one colour.
class ParticleSystemColor : public Component, public ITweenColor
{
public:
    Color GetColor() const; // white without any system
    void SetColor(const Color& color);
    Color TweenedColor() const override { return GetColor(); }
    void SetTweenedColor(const Color& color) override { SetColor(color); }

    // Template values
    bool isNeedApplyToAllChildrens = true; // false: only to affectedParticleSystems
    std::vector<Ref<ParticleSystem>> affectedParticleSystems;

private:
    const std::vector<Ref<ParticleSystem>>& CachedParticleSystems() const;

    mutable std::vector<Ref<ParticleSystem>> cachedParticleSystems;
    mutable bool isCached = false;

    REFLECT(ParticleSystemColor, isNeedApplyToAllChildrens, affectedParticleSystems)
};
