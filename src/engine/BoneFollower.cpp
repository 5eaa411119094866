#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "engine/StepBlend.h"

void BoneFollower::OnCreate()
{
    StepBlend::Add(GetTransform());
    isFollowing = true;
    Follow(skeletonAnimation, std::string(boneName));
}

void BoneFollower::OnDestroy()
{
    isFollowing = false;
    if (SkeletonAnimation* skeleton = skeletonAnimation)
        std::erase(skeleton->followers, this);
    StepBlend::Remove(GetTransform());
}

void BoneFollower::Follow(SkeletonAnimation* newSkeleton, std::string_view newBoneName)
{
    if (SkeletonAnimation* old = skeletonAnimation)
        std::erase(old->followers, this);
    skeletonAnimation = newSkeleton;
    boneName = newBoneName;
    if (!isFollowing || !newSkeleton)
        return;

    newSkeleton->followers.push_back(this);
    FindBone(newSkeleton->GetSkeleton().Data());
    UpdatePlace(newSkeleton);
    GetTransform()->SkipBlend();
}

void BoneFollower::FindBone(const SkeletonData& data)
{
    bone = data.FindBone(boneName);
    if (bone < 0 && !data.bones.empty())
        Log::Warning("no bone \"" + boneName + "\" to follow", Owner());
}

void BoneFollower::SetFlipX(bool value)
{
    flipX = value;
    if (SkeletonAnimation* skeleton = skeletonAnimation; skeleton && isFollowing)
        UpdatePlace(skeleton);
}

void BoneFollower::UpdatePlace(SkeletonAnimation* skeleton)
{
    if (bone < 0)
        return;
    const Bone& followed = skeleton->GetSkeleton().Bones()[static_cast<size_t>(bone)];
    const float mirrorX = followed.worldFlipX ? -1.0f : 1.0f, mirrorY = followed.worldFlipY ? -1.0f : 1.0f;

    Quaternion rotation = Quaternion::AboutZ(followed.worldRotation * mirrorX * mirrorY);
    if (flipX)
        rotation = rotation * Quaternion{0, 1, 0, 0}; // half a turn about y
    Transform* place = GetTransform();
    place->SetLocalPosition({followed.worldX, followed.worldY, place->LocalPosition().z});
    place->SetLocalRotation(rotation);
    if (followsScale)
        place->SetLocalScale({followed.worldScaleX * mirrorX, followed.worldScaleY * mirrorY, 1});
}
