#pragma once

#include "engine/Component.h"

#include <string>
#include <vector>

struct Bone;

// Limits the ragdoll on the same object to a fighter's main bones. Other bones, such as the feet, follow their parents.
class StopBonesClass : public Component
{
public:
    void OnCreate() override;

    std::vector<std::string> availableBonesList;
    std::vector<std::string> stopBonesList;

private:
    void StopBelow(const Bone& bone);
};
