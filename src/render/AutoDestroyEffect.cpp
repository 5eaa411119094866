#include "render/AutoDestroyEffect.h"

#include "engine/Clock.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"

ParticleSystem* AutoDestroyEffect::MainSystem()
{
    if (!mainSystem)
        mainSystem = Owner()->Get<ParticleSystem>();
    return mainSystem;
}

void AutoDestroyEffect::OnCreateFromPool()
{
    if (forcedRemoveTime > 0)
    {
        lifetime = forcedRemoveTime;
        return;
    }
    for (ParticleSystem* system : systems)
    {
        lifetime = std::max(lifetime, system->duration);
        system->Play();
    }
}

void AutoDestroyEffect::OnFrame()
{
    if (isPaused)
        return;
    lifetime -= Clock::DeltaTime();
    if (lifetime < 0)
        ReturnToPool();
}

void AutoDestroyEffect::StopSystems()
{
    for (ParticleSystem* system : systems)
        system->Stop();
}
