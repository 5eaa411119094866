#include "fighters/Cape.h"

#include "engine/Skeleton.h"

constexpr int32_t capeTrack = 2;

void Cape::Wrap(SkeletonAnimation& figure)
{
    constexpr float duration = 0.5f; // seconds: about as long as the fighter falls
    figure.State().SetAnimation(capeTrack, "cape_wrapped", true)->mixDuration = duration;
}

void Cape::Unwrap(SkeletonAnimation& figure) { figure.State().ClearTrack(capeTrack); }
