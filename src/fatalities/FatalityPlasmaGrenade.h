#pragma once

#include "fatalities/FatalityBase.h"

// The victim's head, arms and trunk fly off, but his legs stay standing. The head lands on them.
class FatalityPlasmaGrenade : public FatalityBase
{
public:
    static constexpr std::string_view HEAD_BONE = "head", BODY_BONE = "body", LEFT_ARM_BONE = "arm_l",
                                      LEFT_FOREARM_BONE = "forearm_l", LEFT_HAND_BONE = "hand_l",
                                      RIGHT_ARM_BONE = "arm_r", RIGHT_FOREARM_BONE = "forearm_r",
                                      RIGHT_HAND_BONE = "hand_r", LEFT_THIGH_BONE = "thigh_l",
                                      LEFT_SHIN_BONE = "shin_l", RIGHT_THIGH_BONE = "thigh_r",
                                      RIGHT_SHIN_BONE = "shin_r";

    void StartFatality(const CollisionInfo& infoCollision) override;

private:
    using Bones = std::initializer_list<std::string_view>;
    void Explode();
    Routine LandOnLegs();
    void BreakeParts(Bones bones, Vector3 velocity);
    void FreezeParts(Bones bones);

    float explodeCharacterForce = 0; // template value: units/s

    REFLECT(FatalityPlasmaGrenade, explodeCharacterForce)
};
