#pragma once

#include "engine/Component.h"

// An effect that lies on the ground between two markers, and goes off once when something enters it. Nothing uses it.
class GroundEffect : public Component
{
public:
    float EffectLength() const; // units, from the right end to the left one
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<Transform> effectRightEnd, effectLeftEnd;
    REFLECT(GroundEffect, effectRightEnd, effectLeftEnd)
};
