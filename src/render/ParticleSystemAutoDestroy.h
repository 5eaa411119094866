#pragma once

#include "engine/Component.h"

class ParticleSystem;

// Destroys its object when the object's particle effect has ended.
class ParticleSystemAutoDestroy : public Component
{
public:
    void OnFrame() override;
    ParticleSystem* CachedSystemRoot(); // on the object itself, or the first below; may be none

private:
    Ref<ParticleSystem> systemRoot;

    REFLECT(ParticleSystemAutoDestroy, systemRoot)
};
