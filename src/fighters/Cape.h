#pragma once

class SkeletonAnimation;

// A ragdoll has no rigid body for the cape, so the cape would point into the ground. Wrap plays an animation that keeps
// the cape round the fighter's back.
namespace Cape
{
void Wrap(SkeletonAnimation& figure);
void Unwrap(SkeletonAnimation& figure);
} // namespace Cape
