#include "fatalities/FatalityElement.h"

#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"

Routine FatalityElement::VanishAtTheEndOf(const Animation* death, Remains remains)
{
    constexpr float haste = 0.2f; // seconds before the animation's end
    co_await Seconds(death ? death->duration - haste : 0);
    Leave(remains);
    co_await Seconds(starBurst);
    Vanish();
    LookCloser();
    OnVanished();
}

void FatalityElement::Leave(Remains remains)
{
    const Transform* skeleton = CachedManager()->CharacterAnimation()->GetTransform();
    if (FatalityEffect* effects = CachedEffect())
        (effects->*remains)(Victim()->CharacterType(), GetTransform(), skeleton->Position(), GetTransform()->Euler());
}

// Deactivates only the skeleton's object, so that the scene itself goes on.
void FatalityElement::Vanish() { CachedManager()->CharacterAnimation()->Owner()->SetActive(false); }

void FatalityElement::AnimationEnd(const Animation*)
{
    MarkWound();
    Victim()->StartDefaultAnimation();
    GoLimp();
}
