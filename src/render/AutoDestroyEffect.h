#pragma once

#include "core/ObjectFromPool.h"

#include <vector>

class ParticleSystem;

// Returns an effect to its pool when its lifetime, in scaled seconds, is over.
class AutoDestroyEffect : public ObjectFromPool
{
public:
    void OnCreateFromPool() override;
    void OnFrame() override;
    void OnReturnToPool() override { StopSystems(); }
    void StopSystems();

    bool IsPaused() const { return isPaused; }
    void SetIsPaused(bool value) { isPaused = value; }
    ParticleSystem* MainSystem(); // on the same object; may be none

    // Template values
    std::vector<Ref<ParticleSystem>> systems;
    float forcedRemoveTime = -1; // the lifetime in seconds; 0 or less: the longest duration of the systems
    float lifetime = 0;          // seconds left

private:
    bool isPaused = false;
    Ref<ParticleSystem> mainSystem;

    REFLECT(AutoDestroyEffect, systems, forcedRemoveTime, lifetime)
};
