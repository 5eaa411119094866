#pragma once

#include "engine/Component.h"
#include "engine/Event.h"

// A flying body part with an effect. It sends OnCollided when it first hits the ground.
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
