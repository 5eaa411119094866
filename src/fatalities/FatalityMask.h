#pragma once

#include "core/FighterTypes.h"
#include "engine/Physics.h"

#include <string>

class BoneFollower;
class FatalityBase;
class FatalityManager;
class MaskBase;

// The damage that a finishing scene leaves on the victim: parts that vanish, and marks such as blood. Nothing happens
// if GlobalSettings::AllowBodyCut is off.
class FatalityMask : public Component
{
public:
    void OnFirstFrame() override;

    void Activate(const Collider* collider, const BoneFollower* bone); // the struck part
    void Deactivate();
    std::vector<MaskBase*> GetCurrentMaks() const;

private:
    using Worker = void (FatalityMask::*)(const BoneFollower* bone);
    void ChooseWorker(const std::string& name);

    void MaskRemoveAll(const BoneFollower* bone);
    void MaskRemoveHeadByHitHead(const BoneFollower* bone);
    void MaskRemoveBodyByHitBody(const BoneFollower* bone);
    void MaskRemoveHeadOrBodyByHitHeadOrBody(const BoneFollower* bone);
    void MaskRemovePartByHitPart(const BoneFollower* bone);

    void DecalOnAll(const BoneFollower* bone);
    void DecalOnBody(const BoneFollower* bone);
    void DecalOnBodyX3(const BoneFollower* bone);
    void DecalOnBodyByHitHead(const BoneFollower* bone);
    void DecalOnBodyOrHeadByHitBodyOrHead(const BoneFollower* bone);

    FatalityManager* CachedManager() const;
    const BoneFollower* Head() const;
    const BoneFollower* Body() const;
    MaskBase* MaskOf(const BoneFollower* bone) const; // may be none
    void Remove(MaskBase* mask);
    void AddDecal(MaskBase* mask, Vector3 position);
    Vector3 GetRandomPositionDecal(const MaskBase* mask) const;

    // Template values
    std::string maskMethodName, decalMethodName;
    DecalType decalType{};

    Worker cachedMaskMethod = nullptr, cachedDecalMethod = nullptr;
    std::vector<Ref<MaskBase>> currentMasks, currentDecals; // hidden parts; marked parts, one entry per mark

    REFLECT(FatalityMask, maskMethodName, decalMethodName, decalType)
};
