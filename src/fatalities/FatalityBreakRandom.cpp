#include "fatalities/FatalityBreakRandom.h"

#include "engine/Random.h"
#include "fatalities/FatalityManager.h"

static const NamedComponent<FatalityBreakRandom> ADDED;

void FatalityBreakRandom::BreakPartOnStart(const CollisionInfo&)
{
    std::vector<BoneFollower*> parts{Head()};
    for (BoneFollower* arm : CachedManager()->GetUtilityBonesArms())
        parts.push_back(arm);
    for (BoneFollower* leg : CachedManager()->GetUtilityBonesLegs())
        parts.push_back(leg);
    BreakPart(Random::Game.Pick(parts));
}
