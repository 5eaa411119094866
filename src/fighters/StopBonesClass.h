#pragma once

#include "engine/Component.h"

#include <string>
#include <vector>

struct Bone;

// Limits the ragdoll beside it to a fighter's main bones: hair, accessories and what is held follow their parents.
class StopBonesClass : public Component
{
public:
    void OnCreate() override;

    std::vector<std::string> availableBonesList;
    std::vector<std::string> stopBonesList;

private:
    void StopBelow(const Bone& bone);
};
