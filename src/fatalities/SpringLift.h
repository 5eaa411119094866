#pragma once

#include "engine/Component.h"
#include "engine/Physics.h"

#include <array>

class CharacterBase;

// Two springs on which a limp fighter hangs. He falls when this component is destroyed.
class SpringLift : public Component
{
public:
    static constexpr float springValue = 1000000;

    // The springs connect two points of the victim's root body, `offset` and the origin, to `anchors`. A missing anchor
    // is created, and moves with Rise().
    static SpringLift* Hang(CharacterBase* victim, Transform* parent, Vector3 offset = {0, -40, 0},
                            std::array<RigidBody*, 2> anchors = {});

    void Rise(float way); // units
    float Risen() const { return risen; }

    void OnDestroy() override;

private:
    std::array<Ref<SpringJoint>, 2> springs;
    float risen = 0;

    REFLECT(SpringLift)
};
