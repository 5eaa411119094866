#pragma once

#include "engine/Component.h"
#include "engine/Physics.h"

#include <array>

class CharacterBase;

// Two springs on which a limp fighter hangs. He falls when it is destroyed, however the scene ends.
class SpringLift : public Component
{
public:
    static constexpr float springValue = 1000000;

    // The first spring, twice as strong, holds him `offset` from his middle. Without anchors that somebody moves they
    // are its own, and rise.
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
