#pragma once

#include "engine/Component.h"

#include <vector>

class ParticleSystem;

// Several particle systems that are played and stopped together. The game doesn't use it.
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
    // These three return the state of the first system.
    bool IsPaused() const;
    bool IsPlaying() const;
    bool IsStopped() const;

    bool IsLooping() const { return isLooping; } // isLooping has no effect: each system has its own isLooped
    void SetIsLooping(bool value) { isLooping = value; }

    // Template values
    std::vector<Ref<ParticleSystem>> particleSystems;
    bool isPlayOnAwake = true;

private:
    ParticleSystem* First() const { return particleSystems.empty() ? nullptr : particleSystems.front().Get(); }

    bool isLooping = false; // template value

    REFLECT(ParticleSystemHandler, particleSystems, isPlayOnAwake, isLooping)
};
