#include "online/ShownFall.h"

#include <cmath>

void ShownFall::Add(const RagdollParams& pose)
{
    const bool isSameFall = next.ragdollPositions.size() == pose.ragdollPositions.size();
    last = isSameFall ? std::move(next) : pose;
    next = pose;
}

static float BlendAngle(float from, float to, float progress) // the short way round, in degrees
{
    return from + std::remainder(to - from, 360.0f) * progress;
}

RagdollParams ShownFall::At(float progress) const
{
    RagdollParams pose = next;
    for (size_t i = 0; i < pose.ragdollPositions.size(); i++)
    {
        const Vector3 from = last.ragdollPositions[i], turn = last.ragdollRotations[i];
        Vector3& place = pose.ragdollPositions[i];
        Vector3& angles = pose.ragdollRotations[i];
        place = from + (place - from) * progress;
        angles = {BlendAngle(turn.x, angles.x, progress), BlendAngle(turn.y, angles.y, progress),
                  BlendAngle(turn.z, angles.z, progress)};
    }
    return pose;
}
