#include "render/ParticleSystemAutoDestroy.h"

#include "engine/Clock.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"

ParticleSystem* ParticleSystemAutoDestroy::CachedSystemRoot()
{
    if (!systemRoot)
        systemRoot = Owner()->GetInChildren<ParticleSystem>();
    return systemRoot;
}

void ParticleSystemAutoDestroy::OnFrame()
{
    constexpr double interval = 0.2; // seconds; whoever has ended is no longer seen
    if (Clock::UnscaledTime() < nextCheck)
        return;
    nextCheck = Clock::UnscaledTime() + interval;

    const ParticleSystem* root = CachedSystemRoot();
    if (root && !root->IsAlive())
        Owner()->Destroy();
}
