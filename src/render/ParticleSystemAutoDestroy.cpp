#include "render/ParticleSystemAutoDestroy.h"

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
    const ParticleSystem* root = CachedSystemRoot();
    if (root && !root->IsAlive())
        Owner()->Destroy();
}
