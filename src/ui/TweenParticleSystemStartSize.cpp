#include "ui/TweenParticleSystemStartSize.h"

#include "engine/Particles.h"

TweenParticleSystemStartSize* TweenParticleSystemStartSize::SetSize(SceneObject* object, float size, float duration)
{
    auto* tween = InitGO<TweenParticleSystemStartSize>(object, duration);
    tween->beginSize = tween->CurrentSize();
    tween->endSize = size;
    tween->Play(true);
    return tween;
}

ParticleSystem* TweenParticleSystemStartSize::TargetParticleSystem() const
{
    return targetParticleSystem ? targetParticleSystem.Get() : Owner()->Get<ParticleSystem>();
}

float TweenParticleSystemStartSize::CurrentSize() const
{
    const ParticleSystem* particles = TargetParticleSystem();
    return particles ? particles->size.max : 0;
}

void TweenParticleSystemStartSize::SetCurrentSize(float value)
{
    ParticleSystem* particles = TargetParticleSystem();
    if (!particles)
        return;
    constexpr float least = 0.001f; // with a largest size of 0, the proportion would be lost
    value = std::max(value, least);
    ParticleRange& size = particles->size;
    size = {size.max > 0 ? size.min / size.max * value : value, value};
}

void TweenParticleSystemStartSize::TweenUpdateRuntime(float value, bool)
{
    SetCurrentSize(Lerp(beginSize, endSize, value));
}
