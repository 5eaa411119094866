#pragma once

#include "engine/Component.h"

#include <vector>

class FlatSprite;
class InterfaceParts;

ENUM(LampsMood, Waiting, Running, Winning)

// The lamps on the roulette's ring. While the wheel waits, odd and even lamps are lit in turn. While it turns, a light
// runs around the ring. For a prize, all lamps flash.
class WheelLamps : public Component
{
public:
    static WheelLamps* AddTo(InterfaceParts& ring, Vector2 middle);

    void OnFrame() override;
    void SetMood(LampsMood newMood);

private:
    float Brightness(size_t lamp) const;

    std::vector<Ref<FlatSprite>> lamps; // clockwise from the right
    LampsMood mood = LampsMood::Waiting;
    float time = 0; // seconds in this mood

    REFLECT(WheelLamps, lamps)
};
