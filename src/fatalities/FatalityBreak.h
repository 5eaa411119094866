#pragma once

#include "core/AssetLink.h"
#include "fatalities/FatalityBase.h"

// The blade cuts off the victim's head or limbs where it strikes them. If GlobalSettings::AllowBreakPart is off, he
// loses only his clothes.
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
    Routine SpinOutOfClothes();

    std::vector<AssetLink> clothes; // template value

    std::vector<std::string> breakBonesNames; // torn off already

    REFLECT(FatalityBreak, clothes)
};
