#include "render/GUIEffectOrder.h"

#include "engine/Particles.h"
#include "engine/SceneObject.h"

// Looks for a renderer on `parent` and its children, then one level higher, and so on. Particle systems don't count.
static const Renderer* FindNeighbour(const Transform* parent)
{
    for (; parent; parent = parent->Parent())
        for (const Renderer* renderer : parent->Object()->GetAllInChildren<Renderer>())
            if (!dynamic_cast<const ParticleSystem*>(renderer))
                return renderer;
    return nullptr;
}

void GUIEffectOrder::OnEnable()
{
    constexpr int32_t inFront = 10'000;
    constexpr float behind = 1; // units farther from the camera
    const Renderer* neighbour = FindNeighbour(GetTransform()->Parent());
    if (!neighbour)
        return;
    for (ParticleSystem* part : Owner()->GetAllInChildren<ParticleSystem>(true))
    {
        if (part->sortingLayer != SortingLayer::GUI_FX_back)
            continue;
        part->sortingLayer = neighbour->sortingLayer;
        if (part->sortingOrder >= 0)
            part->sortingOrder += inFront;
        else
        {
            part->sortingOrder = neighbour->sortingOrder;
            part->GetTransform()->SetLocalPosition(part->GetTransform()->LocalPosition() + Vector3{0, 0, behind});
        }
    }
}
