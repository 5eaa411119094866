#include "fatalities/FatalityBreak.h"

#include "core/GlobalSettings.h"
#include "duel/Level.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

#include <algorithm>

static const NamedComponent<FatalityBreak> named;

void FatalityBreak::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    BreakPartOnStart(infoCollision);
    if (!GlobalSettings::AllowBreakPart && !clothes.empty())
        SpinOutOfClothes();
    ShowStars();
}

// The blow turns him head over heels, and what he wore comes down after him.
void FatalityBreak::SpinOutOfClothes()
{
    constexpr float leap = 620, spin = 7; // units/s, radians/s: one somersault
    constexpr float clothesLeap = 780, spread = 190; // units/s
    const Vector3 centre = Victim()->BodyTransform()->Position();
    for (RigidBody* part : Victim()->RagdollRigidbodies())
    {
        const Vector3 way = part->GetTransform()->Position() - centre;
        part->SetVelocity(Vector3(-way.y, way.x) * spin + Vector3(0, leap));
        part->SetAngularVelocity({0, 0, spin});
    }
    const FatalityEffect* effects = CachedEffect();
    for (size_t i = 0; effects && i < clothes.size(); i++)
    {
        const float side = static_cast<float>(i) - static_cast<float>(clothes.size() - 1) / 2;
        effects->EmitObject(clothes[i], CurrentLevel()->GetTransform(), centre, {side * spread, clothesLeap, 0});
    }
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
