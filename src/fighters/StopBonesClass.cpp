#include "fighters/StopBonesClass.h"

#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "fighters/SkeletonRagdoll.h"

#include <algorithm>

void StopBonesClass::OnCreate()
{
    availableBonesList = {"body",   "arm_l", "arm_r",   "forearm_l", "forearm_r", "hand_l",
                          "hand_r", "head",  "thigh_l", "thigh_r",   "shin_l",    "shin_r"};
    if (auto* animation = Owner()->Get<SkeletonAnimation>())
        if (const Bone* body = animation->GetSkeleton().FindBone("body"))
            StopBelow(*body);
    if (auto* ragdoll = Owner()->Get<SkeletonRagdoll>())
        ragdoll->stopBoneNames = stopBonesList;
}

void StopBonesClass::StopBelow(const Bone& bone)
{
    for (const Bone* child : bone.children)
    {
        const std::string& name = child->data->name;
        if (std::find(availableBonesList.begin(), availableBonesList.end(), name) != availableBonesList.end())
            StopBelow(*child);
        else
            stopBonesList.push_back(name);
    }
}
