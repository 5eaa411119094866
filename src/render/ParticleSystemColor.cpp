#include "render/ParticleSystemColor.h"

#include "engine/Particles.h"
#include "engine/SceneObject.h"

#include <algorithm>
#include <utility>

const std::vector<Ref<ParticleSystem>>& ParticleSystemColor::CachedParticleSystems() const
{
    if (std::exchange(isCached, true))
        return cachedParticleSystems;
    cachedParticleSystems = affectedParticleSystems;
    if (isNeedApplyToAllChildrens)
    {
        const auto below = Owner()->GetAllInChildren<ParticleSystem>();
        cachedParticleSystems.assign(below.begin(), below.end());
    }
    return cachedParticleSystems;
}

Color ParticleSystemColor::GetColor() const
{
    for (const ParticleSystem* system : CachedParticleSystems())
        if (system && !system->colors.empty())
            return system->colors.front();
    return Color::White();
}

void ParticleSystemColor::SetColor(const Color& color)
{
    for (ParticleSystem* system : CachedParticleSystems())
        if (system) // keeps the number of colours, since existing particles refer to them by index
            system->colors.assign(std::max(system->colors.size(), size_t{1}), color);
}
