#pragma once

#include "online/MultiplayerMessages.h"

// A lying fighter on the device that is told where he lies: always on his way from one told pose to the next.
class ShownFall
{
public:
    void Add(const RagdollParams& pose);
    void End() { next = {}; }
    bool IsOn() const { return !next.ragdollPositions.empty(); }
    RagdollParams At(float progress) const; // 0: the pose before the last one, 1: the last

private:
    RagdollParams last, next;
};
