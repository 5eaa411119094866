#include "fatalities/Crab.h"

#include "engine/ComponentNames.h"
#include "engine/Skeleton.h"

static const NamedComponent<Crab> ADDED;

Routine Crab::Grab()
{
    Play(CRAB_GRAB);
    co_await Seconds(Actor()->Data()->FindAnimation(CRAB_GRAB)->duration);
    OnHeadTouched();
}
