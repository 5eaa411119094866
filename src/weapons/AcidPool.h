#pragma once

#include "engine/Particles.h"
#include "engine/Physics.h"

// Bubbles on the floor, along its slope.
class AcidPool : public Component
{
public:
    static SceneObject* MakeTemplate();
    static Vector3 PositionOnFloor(const Collider* ground, Vector3 position);
    static Quaternion SlopeOfFloor(const Collider* ground, Vector3 position);

    void OnFrame() override;
    void RotateToAngle(Quaternion rotation);

    ParticleSystem* RootSystem() const { return rootSystem; }
    float LifeTime() const { return lifeTime; }
    void SetLifeTime(float seconds) { lifeTime = seconds; }

private:
    // Template values
    Ref<ParticleSystem> rootSystem;
    std::vector<Ref<ParticleSystem>> rotateSystems; // whose particles lie flat on the floor
    float lifeTime = -1;                            // seconds; below 0: until it is stopped

    float time = 0;

    REFLECT(AcidPool, rootSystem, rotateSystems, lifeTime)
};
