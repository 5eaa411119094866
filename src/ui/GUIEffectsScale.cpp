/*
 * Multiplies an effect's scale by a factor taken from GuiScale, doubled for retina, and applies it
 * to trail widths and to particles in world space as well. The values are changed in place, so a
 * second call would scale them again; OnCreate already makes one.
 */
#include "ui/GUIEffectsScale.h"

#include "engine/Lines.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "render/FlatSystem.h"
#include "ui/GUIScreenManager.h"

static void Scale(ParticleRange& range, float factor) { range = {range.min * factor, range.max * factor}; }

void GUIEffectsScale::Scale()
{
    if (Owner()->Name().find("FX_Brutality_Title") != std::string::npos)
        return; // keeps its size
    const float factor = (FlatSystem::IsRetina() ? 2.0f : 1.0f) / GUIScreenManager::GuiScale();

    // An effect below one of the interface's objects inherits this scale already.
    const Transform* parent = GetTransform()->Parent();
    const float inherited = parent ? parent->WorldScale().x : 1; // may be 0 at the start of an animation
    // With a factor of 0.5 below a parent at 0.25, the object itself takes 2. A parent scale of 0
    // can't be divided by, so the object then keeps its own scale.
    const float ownFactor = inherited != 0 ? factor / inherited : 1;
    const Vector3 scale = GetTransform()->LocalScale();
    GetTransform()->SetLocalScale({scale.x * ownFactor, scale.y * ownFactor, isZScale ? scale.z * ownFactor : scale.z});

    for (ParticleSystem* system : Owner()->GetAllInChildren<ParticleSystem>(true))
    {
        if (system->isInWorld) // others grow with their object
        {
            ::Scale(system->speed, factor);
            ::Scale(system->size, factor);
        }
        if (!isChildrenPositionScale)
            system->GetTransform()->SetLocalPosition(system->GetTransform()->LocalPosition() / ownFactor);
        if (system->IsPlaying())
        {
            // Restarted only after the new values are in, and only if it was playing.
            system->Stop();
            system->Play();
        }
    }
    for (TrailRenderer* trail : Owner()->GetAllInChildren<TrailRenderer>(true))
    {
        trail->startWidth *= factor;
        trail->endWidth *= factor;
    }
}
