#pragma once

#include "engine/Component.h"

#include <string>

// The settings of a fighter's ragdoll.
class CharacterRagdoll : public Component
{
public:
    std::string startBone = "body";
    std::vector<std::string> necessaryBones{"body",   "arm_l", "arm_r",   "forearm_l", "forearm_r", "hand_l",
                                            "hand_r", "head",  "thigh_l", "thigh_r",   "shin_l",    "shin_r"};
    float rotationLimit = 30; // degrees
    float rootMass = 1600;

private:
    REFLECT(CharacterRagdoll, startBone, necessaryBones, rotationLimit, rootMass)
};
