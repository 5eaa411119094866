#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// Falls as if his strings were cut. Blades that go on cutting meanwhile take off one part more each time, where bodies
// may come apart; elsewhere only his clothes do.
class FatalityBreak : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& infoCollision) override;
    void PlayFatalityStartSound() override;
    virtual void BreakPartOnStart(const CollisionInfo& infoCollision) { BreakPart(infoCollision); }
    virtual void BreakPart(Collider* partCollider, BoneFollower* utilityBone);
    void BreakPart(const CollisionInfo& infoCollision); // the part that was struck

protected:
    void BreakPart(BoneFollower* utilityBone);
    void BreakHead();

private:
    void SpinOutOfClothes();

    std::vector<AssetLink> clothes; // template value

    std::vector<std::string> breakBonesNames; // torn off already

    REFLECT(FatalityBreak, clothes)
};
