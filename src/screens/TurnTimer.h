#pragma once

#include "engine/Skeleton.h"

// The clock of timed turns. There is none to look at yet: no mode times its turns.
class TurnTimer : public Component
{
public:
    std::vector<Ref<SkeletonAnimation>> clockAnimations; // they run while time is short

private:
    REFLECT(TurnTimer, clockAnimations)
};
