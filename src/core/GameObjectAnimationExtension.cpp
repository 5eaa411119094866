#include "core/GameObjectAnimationExtension.h"

#include "engine/Particles.h"
#include "engine/SceneObject.h"

void GameObjectAnimationExtension::PlayFX(const SceneObject* object)
{
    for (ParticleSystem* particles : object->GetAllInChildren<ParticleSystem>())
        particles->Play(false);
}

void GameObjectAnimationExtension::StopFX(const SceneObject* object, bool clear)
{
    for (ParticleSystem* particles : object->GetAllInChildren<ParticleSystem>())
    {
        particles->Stop(false);
        if (clear)
            particles->Clear(false);
    }
}
