#include "fatalities/FatalityBreak.h"

#include "core/GlobalSettings.h"
#include "duel/Level.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"

#include <algorithm>

static const NamedComponent<FatalityBreak> ADDED;

void FatalityBreak::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    BreakPartOnStart(infoCollision);
    if (!GlobalSettings::AllowBreakPart && !clothes.empty())
        SpinOutOfClothes();
    ShowStars();
}

static Vector3 CentreOfMass(const std::vector<RigidBody*>& parts)
{
    Vector3 sum;
    float mass = 0;
    for (const RigidBody* part : parts)
    {
        sum += part->GetTransform()->Position() * part->Mass();
        mass += part->Mass();
    }
    return sum / mass;
}

// The victim turns a somersault away from his opponent, and his clothes fall down beyond his feet.
Routine FatalityBreak::SpinOutOfClothes()
{
    constexpr float leap = 620, drift = 60, spin = 7; // units/s, units/s, radians/s: one somersault
    constexpr float clothesLeap = 780, nearest = 130, apart = 25; // units/s
    EmitPop(Victim()->BodyTransform()->Position());
    co_await Seconds(starBurst); // until then, the blow pushes him; the somersault replaces that speed

    const float away = Victim()->IsFlipped() ? 1 : -1; // the direction away from his opponent
    const std::vector<RigidBody*> parts = Victim()->RagdollRigidbodies();
    const Vector3 centre = CentreOfMass(parts);
    for (RigidBody* part : parts)
    {
        const Vector3 way = part->GetTransform()->Position() - centre;
        part->SetVelocity(Vector3(way.y, -way.x) * (away * spin) + Vector3(away * drift, leap));
        part->SetAngularVelocity({0, 0, -away * spin});
    }
    const FatalityEffect* effects = CachedEffect();
    for (size_t i = 0; effects && i < clothes.size(); i++)
    {
        const float speed = nearest + apart * static_cast<float>(i);
        effects->EmitObject(clothes[i], CurrentLevel()->GetTransform(), Victim()->BodyTransform()->Position(),
                            {away * speed, clothesLeap, 0});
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
