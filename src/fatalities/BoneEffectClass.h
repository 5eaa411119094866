#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

// A piece that flies with an effect, and tells when it first meets the ground.
class BoneEffectClass : public Component
{
public:
    Event<SceneObject*> OnCollided;

    void SetFlyingEffect(SceneObject* effect) { flyingEffect = effect; }
    void OnCollisionEnter(const Collision& collision) override;

private:
    bool isGroundCollided = false;
    Ref<SceneObject> flyingEffect;

    REFLECT(BoneEffectClass)
};
