#include "render/MaskSkeleton.h"

#include "engine/SceneObject.h"

#include <algorithm>

Slot* MaskSkeleton::CachedSlot() const
{
    return skeletonAnimation && skeletonAnimation->HasSkeleton() ? skeletonAnimation->GetSkeleton().FindSlot(slotName)
                                                                 : nullptr;
}

MaskSkeleton* MaskSkeleton::CreateMask(SceneObject* part, SkeletonAnimation* skeleton, std::string_view slotName)
{
    auto* mask = part->GetOrAdd<MaskSkeleton>();
    mask->skeletonAnimation = skeleton;
    mask->slotName = slotName;
    return mask;
}

void MaskSkeleton::OnFirstFrame()
{
    for (MaskedSkeleton* picture : fixedMaskedFill)
        AddMaskedFill(picture);
    for (MaskedSkeleton* picture : fixedMaskedCut)
        AddMaskedCut(picture);
}

void MaskSkeleton::OnDisable()
{
    if (maskedAttachment)
        maskedAttachment->material = nullptr;
    maskedAttachment = nullptr;
}

void MaskSkeleton::Add(Pictures& pictures, MaskedSkeleton* picture)
{
    if (!picture || std::find(pictures.begin(), pictures.end(), picture) != pictures.end())
        return;
    const auto free = std::find_if(pictures.begin(), pictures.end(), [](const auto& entry) { return !entry; });
    if (free == pictures.end())
        return;
    *free = picture;
    UpdateMask();
}

void MaskSkeleton::Remove(Pictures& pictures, MaskedSkeleton* picture)
{
    const auto found = std::find(pictures.begin(), pictures.end(), picture);
    if (!picture || found == pictures.end())
        return;
    *found = nullptr;
    UpdateMask();
}

// Gives the slot's picture a material of its own. Other fighters aren't affected: each has its own copy of the
// attachment.
void MaskSkeleton::Validate()
{
    const Slot* slot = CachedSlot();
    if (!slot || !slot->attachment || slot->attachment == maskedAttachment)
        return;
    OnDisable();
    if (slot->attachment->kind != Attachment::Kind::Region || !slot->attachment->region)
        return;
    maskedAttachment = slot->attachment;
    maskedAttachment->material =
        std::make_shared<Material>(Shader::Find("MaskedSlot"), maskedAttachment->atlas->GetTexture());
}

// The transformation from the attachment's texture to the space of its bone.
static Matrix FromTexture(const Attachment& attachment)
{
    const auto corners = attachment.Corners();
    const Rect& uv = attachment.region->uv;
    Matrix toBone;
    toBone.right = (corners[3] - corners[0]) / uv.width;
    toBone.up = (corners[0] - corners[1]) / uv.height; // the texture's y points down
    toBone.origin = Vector3(corners[1]) - toBone.right * uv.x - toBone.up * uv.y;
    return toBone;
}

void MaskSkeleton::UpdateMask()
{
    Validate();
    if (!IsValid())
        return;
    const Matrix toBone = FromTexture(*maskedAttachment);
    const auto write = [&](const std::string& kind, const Pictures& pictures) {
        for (size_t i = 0; i < MAX_MASKED; i++)
        {
            const std::string name = kind + std::to_string(i);
            const MaskedSkeleton* picture = pictures[i];
            maskedAttachment->material->Set(name, picture ? picture->GetTexture() : Texture::Black());
            maskedAttachment->material->Set(name + "_Rect", picture ? picture->GetUVRect() : Vector4{});
            maskedAttachment->material->Set(name + "_Transform", picture ? picture->ToTexture() * toBone : Matrix{});
        }
    };
    write("_MaskedFill", currentMaskedFill);
    write("_MaskedCut", currentMaskedCut);
}
