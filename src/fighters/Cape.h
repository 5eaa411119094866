#pragma once

class SkeletonAnimation;

// A ragdoll has no body for the cape, which would point into the ground. Whatever else a limp fighter plays, it wraps
// itself round his back.
namespace Cape
{
void Wrap(SkeletonAnimation& figure);
void Unwrap(SkeletonAnimation& figure);
} // namespace Cape
