#pragma once

#include "online/MultiplayerMessages.h"

// The pose of a falling or lying fighter, blended between the last two that Add() got.
class ShownFall
{
public:
    void Add(const RagdollParams& pose);
    void End() { next = {}; }
    bool IsOn() const { return !next.ragdollPositions.empty(); }
    RagdollParams At(float progress) const; // 0: the previous pose, 1: the latest one

private:
    RagdollParams last, next;
};
