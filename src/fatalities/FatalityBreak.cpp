#include "fatalities/FatalityBreak.h"

#include "core/GlobalSettings.h"
#include "fatalities/FatalityManager.h"
#include "sound/AudioManager.h"

#include <algorithm>

static const NamedComponent<FatalityBreak> named;

void FatalityBreak::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    BreakPartOnStart(infoCollision);
    ShowStars();
}

void FatalityBreak::PlayFatalityStartSound()
{
    FatalityBase::PlayFatalityStartSound();
    AudioManager::PlayAudioWithKey("fatality_break");
}

void FatalityBreak::BreakPart(const CollisionInfo& infoCollision)
{
    BreakPart(infoCollision.otherCollider, CachedManager()->GetUtilityBone(infoCollision.otherCollider.Get()));
}

void FatalityBreak::BreakPart(BoneFollower* utilityBone)
{
    BreakPart(CachedManager()->GetCollider(utilityBone), utilityBone);
}

void FatalityBreak::BreakHead()
{
    BreakPart(Head());
    EmitSplashPair(Head());
}

void FatalityBreak::BreakPart(Collider* partCollider, BoneFollower* utilityBone)
{
    const bool isTorn = utilityBone && std::find(breakBonesNames.begin(), breakBonesNames.end(),
                                                 utilityBone->BoneName()) != breakBonesNames.end();
    if (!GlobalSettings::AllowBreakPart || !utilityBone || utilityBone == Body() || isTorn)
        return;
    breakBonesNames.push_back(utilityBone->BoneName());
    TearOff(partCollider, utilityBone);
}
