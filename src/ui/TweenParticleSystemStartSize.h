#pragma once

#include "ui/Tweener.h"

class ParticleSystem;

// Changes the size of new particles. The smallest size changes in proportion to the largest.
class TweenParticleSystemStartSize : public Tweener
{
public:
    static TweenParticleSystemStartSize* SetSize(SceneObject* object, float size, float duration);

    float endSize = 0, beginSize = 0; // of the largest particles

    ParticleSystem* TargetParticleSystem() const;
    float CurrentSize() const;
    void SetCurrentSize(float value);

protected:
    void TweenUpdateRuntime(float value, bool isFinished) override;

private:
    Ref<ParticleSystem> targetParticleSystem; // none: its own object's

    REFLECT(TweenParticleSystemStartSize, endSize, beginSize, targetParticleSystem)
};
