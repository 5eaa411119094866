#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class Level;

ENUM(EmitType, None = 0, Shoot = 1, Activate = 2)

// What a weapon shows at its moments, and the pieces that it splits into.
class Emission : public Component
{
public:
    void EmitOnShoot(Vector3 position, Transform* parent = nullptr) { Show(onShootEffect, position, parent); }
    void EmitOnActivate(Vector3 position, Transform* parent) { Show(onActivateEffect, position, parent); }
    void EmitOnCollision(Vector3 position, Transform* parent = nullptr) { Show(onCollisionEffect, position, parent); }
    void EmitOnHit(Vector3 position, Transform* parent) { Show(onHitEffect, position, parent); }
    void EmitOnHitDriveInto(Vector3 position, Transform* parent);
    void EmitOnExplosion(Vector3 position, Transform* parent = nullptr) { Show(onExplosionEffect, position, parent); }

    SceneObject* StartIdleEffect(Transform*, Vector3, Vector2 /*velocity*/, EmitType) { return nullptr; }
    void StartTrails(Transform* parent, Vector3 position, Vector2 velocity, EmitType type);
    void StopTrails();

    virtual void EmitObjects(Level*, Vector3 /*position*/, float /*angle*/, float /*speed*/) {}

    void SetHitEffect(const std::string& name) { onHitEffect = "effects/" + name; } // of the effects table

private:
    void Show(const std::string& effect, Vector3 position, Transform* parent);

    // Templates, "effects/" and a name of the effects table; empty: nothing is shown
    std::string onShootEffect, onActivateEffect;
    std::string onCollisionEffect = "effects/GroundHit";
    std::string onHitEffect = "effects/HitBlunt";
    std::string onHitDriveIntoEffect = "effects/HitSlash";
    std::string onExplosionEffect = "effects/Explosion";
    std::string trailEffect = "effects/Trail";

    Ref<SceneObject> trail;

    REFLECT(Emission, onShootEffect, onActivateEffect, onCollisionEffect, onHitEffect, onHitDriveIntoEffect,
            onExplosionEffect, trailEffect)
};
