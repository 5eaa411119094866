#include "render/ParticleSystemHandler.h"

#include "engine/Particles.h"

#include <algorithm>

template <class Action>
static void ForEach(const std::vector<Ref<ParticleSystem>>& systems, Action action)
{
    for (ParticleSystem* system : systems)
        if (system)
            action(*system);
}

void ParticleSystemHandler::OnCreate()
{
    if (isPlayOnAwake)
        Play(true);
}

void ParticleSystemHandler::Play(bool withChildren)
{
    ForEach(particleSystems, [=](ParticleSystem& system) { system.Play(withChildren); });
}

void ParticleSystemHandler::Stop()
{
    ForEach(particleSystems, [](ParticleSystem& system) { system.Stop(); });
}

void ParticleSystemHandler::Pause()
{
    ForEach(particleSystems, [](ParticleSystem& system) { system.Pause(); });
}

void ParticleSystemHandler::Clear()
{
    ForEach(particleSystems, [](ParticleSystem& system) { system.Clear(); });
}

void ParticleSystemHandler::Simulate(float seconds, bool withChildren, bool restart, bool fixedTimeStep)
{
    ForEach(particleSystems,
            [=](ParticleSystem& system) { system.Simulate(seconds, withChildren, restart, fixedTimeStep); });
}

void ParticleSystemHandler::SetPlayDelay(float delay)
{
    ForEach(particleSystems, [=](ParticleSystem& system) { system.startDelay = delay; });
}

bool ParticleSystemHandler::IsAlive() const
{
    return std::any_of(particleSystems.begin(), particleSystems.end(),
                       [](const Ref<ParticleSystem>& system) { return system && system->IsAlive(); });
}

bool ParticleSystemHandler::IsPaused() const { return !First() || First()->IsPaused(); }
bool ParticleSystemHandler::IsPlaying() const { return First() && First()->IsPlaying(); }
bool ParticleSystemHandler::IsStopped() const { return !First() || (!First()->IsPlaying() && !First()->IsPaused()); }
