#pragma once

#include "engine/Component.h"

#include <vector>

class ParticleSystem;

// Several particle systems that are played and stopped as one. Nothing uses it.
class ParticleSystemHandler : public Component
{
public:
    void OnCreate() override;

    void Play(bool withChildren = true);
    void Stop();
    void Pause();
    void Clear();
    void Simulate(float seconds, bool withChildren = true, bool restart = true, bool fixedTimeStep = true);
    void SetPlayDelay(float delay);

    bool IsAlive() const;
    // As the first of them.
    bool IsPaused() const;
    bool IsPlaying() const;
    bool IsStopped() const;

    bool IsLooping() const { return isLooping; } // only told: each system loops or not by itself
    void SetIsLooping(bool value) { isLooping = value; }

    // Template values
    std::vector<Ref<ParticleSystem>> particleSystems;
    bool isPlayOnAwake = true;

private:
    ParticleSystem* First() const { return particleSystems.empty() ? nullptr : particleSystems.front().Get(); }

    bool isLooping = false; // template value

    REFLECT(ParticleSystemHandler, particleSystems, isPlayOnAwake, isLooping)
};
