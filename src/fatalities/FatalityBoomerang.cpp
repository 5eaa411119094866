#include "fatalities/FatalityBoomerang.h"

#include "fighters/CharacterBase.h"

static const NamedComponent<FatalityBoomerang> ADDED;

void FatalityBoomerang::StartFatality(const CollisionInfo& infoCollision)
{
    if (isFatalityStarted)
        return;
    FatalityBase::StartFatality(infoCollision);
    StartCollisionFatality();
    isFatalityStarted = true;
}

Routine FatalityBoomerang::StartCollisionFatality()
{
    constexpr float returnDuration = 1.3f; // seconds
    co_await Seconds(returnDuration);
    if (!Victim()->IsFinishHim())
        co_return;
    BlowUp();
    ApplyFatalityEffects();
}
