#include "fatalities/FatalityExplode.h"

static const NamedComponent<FatalityExplode> ADDED;

void FatalityExplode::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    BlowUp();
    if (isExplodeCollidedObject)
        EmitSplashPair(startFatalityUtilityBone);
    else
    {
        EmitSplashPair(Body());
        EmitSplashPair(Head());
    }
    MarkWound();
}
