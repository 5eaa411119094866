#pragma once

#include "core/ObjectFromPool.h"

#include <vector>

class ParticleSystem;

// Ends an effect after its time, in scaled seconds.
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
    float forcedRemoveTime = -1; // s; above 0 it counts instead of what the systems take
    float lifetime = 0;          // s left

private:
    bool isPaused = false;
    Ref<ParticleSystem> mainSystem;

    REFLECT(AutoDestroyEffect, systems, forcedRemoveTime, lifetime)
};
