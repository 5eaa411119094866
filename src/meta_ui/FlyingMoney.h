#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

#include <vector>

class Transform;

// Coins or gems that fly from one part of the interface to another, in front of popups, also in a pause. The target
// swells whenever a piece arrives.
class FlyingMoney : public Component
{
public:
    static constexpr float flightTime = 0.65f; // seconds until the first piece arrives

    // `jumpHeight`: how much the target swells at each arrival, as a share of its size.
    static void Send(bool areGems, const Transform* from, Transform* to, float jumpHeight = 0.3f);

    void OnFrame() override;
    void OnDestroy() override;

private:
    struct Piece
    {
        Ref<Transform> picture; // none once the piece has arrived
        Vector2 scattering; // pixels from the start to where the piece pops up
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
