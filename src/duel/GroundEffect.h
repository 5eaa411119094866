#pragma once

#include "engine/Component.h"

// An effect on the ground that plays once when something enters it. The game doesn't use it.
class GroundEffect : public Component
{
public:
    float EffectLength() const; // units, from the right end to the left one
    void OnTriggerEnter(Collider* other) override;

private:
    Ref<Transform> effectRightEnd, effectLeftEnd;
    REFLECT(GroundEffect, effectRightEnd, effectLeftEnd)
};
