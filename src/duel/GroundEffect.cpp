#include "duel/GroundEffect.h"

#include "engine/Particles.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"

float GroundEffect::EffectLength() const
{
    return effectLeftEnd && effectRightEnd ? effectLeftEnd->Position().x - effectRightEnd->Position().x : 0;
}

void GroundEffect::OnTriggerEnter(Collider* other)
{
    if (auto* trigger = Owner()->GetInChildren<Collider>())
        trigger->SetSolid(false);

    const float rotation = -other->GetTransform()->Euler().z;
    for (ParticleSystem* particles : Owner()->GetAllInChildren<ParticleSystem>())
    {
        particles->rotation = {rotation, rotation};
        particles->Clear(false);
        particles->Play(false);
    }
}
