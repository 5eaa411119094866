#include "engine/Skeleton.h"

#include "engine/Log.h"
#include "engine/Texture.h"

REFLECT_FIELDS(SkeletonAnimation, data, skinName, defaultAnimation, isSelfAdvancing, usesUnscaledTime, color, splitSlot,
               splitOrders)

REFLECT_FIELDS(BoneFollower, skeletonAnimation, boneName, flipX, followsScale)

std::array<Vector2, 4> Attachment::Corners() const
{
    const Vector2 size = region ? region->size : Vector2();
    const Vector2 pivot = region ? region->pivot : Vector2();
    const float left = -pivot.x * scaleX, right = (size.x - pivot.x) * scaleX;
    const float bottom = -pivot.y * scaleY, top = (size.y - pivot.y) * scaleY;

    std::array<Vector2, 4> corners{{{left, bottom}, {left, top}, {right, top}, {right, bottom}}};
    for (Vector2& corner : corners)
        corner = (rotation == 0 ? corner : corner.Rotated(rotation)) + Vector2{x, y};
    return corners;
}

Skeleton::Skeleton(std::shared_ptr<const SkeletonData> skeletonData) : data(std::move(skeletonData)), skin(data->skin)
{
    for (auto& attachments : skin)
        for (std::shared_ptr<Attachment>& attachment : attachments)
            attachment = std::make_shared<Attachment>(*attachment);

    bones.resize(data->bones.size());
    for (size_t i = 0; i < bones.size(); i++)
    {
        bones[i].data = &data->bones[i];
        if (const int32_t parent = data->bones[i].parent; parent >= 0)
        {
            bones[i].parent = &bones[static_cast<size_t>(parent)];
            bones[i].parent->children.push_back(&bones[i]);
        }
    }
    for (const SlotData& slot : data->slots)
        slots.push_back({.data = &slot, .bone = &bones[static_cast<size_t>(slot.bone)]});

    SetToSetupPose();
    UpdateWorld();
}

Bone* Skeleton::FindBone(std::string_view name)
{
    const int32_t index = data->FindBone(name);
    return index < 0 ? nullptr : &bones[static_cast<size_t>(index)];
}

Slot* Skeleton::FindSlot(std::string_view name)
{
    const int32_t index = data->FindSlot(name);
    return index < 0 ? nullptr : &slots[static_cast<size_t>(index)];
}

void Skeleton::SetAttachment(std::string_view slotName, std::string_view attachmentName)
{
    Slot* slot = FindSlot(slotName);
    if (!slot)
    {
        Log::Warning("A skeleton has no slot \"" + std::string(slotName) + "\"");
        return;
    }
    SetAttachment(*slot, attachmentName);
    if (!slot->attachment && !attachmentName.empty())
        Log::Warning("The slot \"" + std::string(slotName) + "\" has no attachment \"" + std::string(attachmentName) +
                     "\"");
}

void Skeleton::SetAttachment(Slot& slot, std::string_view attachmentName)
{
    if (slot.attachment ? slot.attachment->name == attachmentName : attachmentName.empty())
        return;
    slot.attachment = nullptr;
    for (const std::shared_ptr<Attachment>& attachment : skin[static_cast<size_t>(&slot - slots.data())])
        if (attachment->name == attachmentName)
            slot.attachment = attachment;
}

void Skeleton::SetToSetupPose()
{
    SetBonesToSetupPose();
    for (Slot& slot : slots)
    {
        SetAttachment(slot, slot.data->attachment);
        slot.color = slot.data->color;
    }
}

void Skeleton::SetBonesToSetupPose()
{
    for (Bone& bone : bones)
        static_cast<BonePose&>(bone) = *bone.data;
}

void Skeleton::UpdateWorld()
{
    for (Bone& bone : bones)
        bone.ikRotation = bone.rotation;
    PlaceByIk();
}

BonePlace BonePlace::Of(const BonePose& pose, Vector2 mirror)
{
    const float angle = pose.rotation * radiansPerDegree, cosine = std::cos(angle), sine = std::sin(angle);
    return {.right = {cosine * pose.scaleX * mirror.x, sine * pose.scaleX * mirror.y},
            .up = {-sine * pose.scaleY * mirror.x, cosine * pose.scaleY * mirror.y},
            .origin = {pose.x, pose.y}};
}

void Skeleton::PlaceByIk()
{
    const Vector2 mirror{flipX ? -1.0f : 1.0f, flipY ? -1.0f : 1.0f};
    for (Bone& bone : bones)
    {
        Vector2 origin{bone.x * mirror.x, bone.y * mirror.y};
        bone.worldRotation = bone.ikRotation;
        bone.worldScaleX = bone.fixedScale.value_or(bone.scaleX);
        bone.worldScaleY = bone.fixedScale.value_or(bone.scaleY);
        if (const Bone* parent = bone.parent)
        {
            origin = parent->place.Point({bone.x, bone.y});
            bone.worldRotation += parent->worldRotation;
            bone.worldScaleX *= parent->worldScaleX;
            bone.worldScaleY *= parent->worldScaleY;
        }
        bone.worldX = origin.x;
        bone.worldY = origin.y;
        bone.worldFlipX = flipX;
        bone.worldFlipY = flipY;
        bone.place = BonePlace::Of(bone.WorldPose(), mirror);
    }
}
