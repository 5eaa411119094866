#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

#include <vector>

class Transform;

// Coins or gems on their way from one part of the interface to another, in front of all of it, also in a pause. The
// part that they reach jumps with each.
class FlyingMoney : public Component
{
public:
    static constexpr float flightTime = 0.65f; // seconds until the first arrives

    static void Send(bool areGems, const Transform* from, Transform* to, float jumpHeight = 0.3f); // share of its size

    void OnFrame() override;
    void OnDestroy() override;

private:
    struct Piece
    {
        Ref<Transform> picture; // none once it has arrived
        Vector2 scattering; // pixels that it jumps aside at first
        float delay = 0; // seconds
    };
    void Move(Piece& piece, float share);

    std::vector<Piece> pieces;
    Ref<Transform> target;
    Vector3 start, targetScale;
    bool areGems = false;
    float jumpHeight = 0, time = 0, jump = 0;

    REFLECT(FlyingMoney)
};
