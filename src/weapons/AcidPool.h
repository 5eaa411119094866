#pragma once

#include "engine/Particles.h"
#include "engine/Physics.h"

// A bubbling pool of acid that lies along the floor's slope.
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
    std::vector<Ref<ParticleSystem>> rotateSystems; // their particles lie along the floor's slope
    float lifeTime = -1;                            // seconds; below 0: until it is stopped

    float time = 0;

    REFLECT(AcidPool, rootSystem, rotateSystems, lifeTime)
};
