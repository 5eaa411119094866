#include "ui/GUIEffectsScale.h"

#include "engine/Lines.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "render/FlatSystem.h"
#include "ui/GUIScreenManager.h"

static void Scale(ParticleRange& range, float factor) { range = {range.min * factor, range.max * factor}; }

void GUIEffectsScale::Scale()
{
    const bool keepsSize = Owner()->Name().find("FX_Brutality_Title") != std::string::npos;
    const float factor = keepsSize ? 1 : (FlatSystem::IsRetina() ? 2.0f : 1.0f) / GUIScreenManager::GuiScale();

    const Vector3 scale = GetTransform()->LocalScale();
    GetTransform()->SetLocalScale({scale.x * factor, scale.y * factor, isZScale ? scale.z * factor : scale.z});

    for (ParticleSystem* system : Owner()->GetAllInChildren<ParticleSystem>(true))
    {
        ::Scale(system->speed, factor);
        ::Scale(system->size, factor);
        if (!isChildrenPositionScale)
            system->GetTransform()->SetLocalPosition(system->GetTransform()->LocalPosition() / factor);
        if (system->IsPlaying())
        {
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
