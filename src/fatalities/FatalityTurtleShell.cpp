#include "fatalities/FatalityTurtleShell.h"

#include "engine/Physics.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/FatalityMask.h"
#include "fatalities/SceneProp.h"
#include "fighters/CharacterBase.h"

#include <algorithm>

static const NamedComponent<FatalityTurtleShell> ADDED;

void FatalityTurtleShell::ReadRow(TableRow& row)
{
    masks = TakeMask(row, "masks");
    decal = TakeMask(row, "decal");
    shellPrefab = SceneProp::Take(row, "shellPrefab");
    FatalityBreak::ReadRow(row);
}

bool FatalityTurtleShell::IsLegStruck()
{
    const std::vector<BoneFollower*> legs = CachedManager()->GetUtilityBonesLegs();
    return startFatalityUtilityBone &&
           std::find(legs.begin(), legs.end(), startFatalityUtilityBone.Get()) != legs.end();
}

void FatalityTurtleShell::StartFatality(const CollisionInfo& infoCollision)
{
    constexpr float liftSpeed = 2000, throwSpeed = 3000; // units/s
    cachedMask = masks;
    FatalityBreak::StartFatality(infoCollision);

    RigidBody* body = Victim()->RagdollRigidbody(CharacterBase::BODY_BONE_NAME);
    if (startFatalityUtilityBone.Get() == Head())
        BreakHead();
    else if (IsLegStruck())
    {
        if (body)
            body->SetVelocity({0, liftSpeed, 0});
        for (BoneFollower* leg : CachedManager()->GetUtilityBonesLegs())
            BreakPart(leg);
    }
    else if (body)
        body->SetVelocity(infoCollision.direction * throwSpeed);
    MarkWound(decal);
    PutOnShell();
}

Routine FatalityTurtleShell::PutOnShell()
{
    constexpr float delay = 1.5f; // seconds
    co_await Seconds(delay);
    DropOnto(CachedManager()->GetCollider(Body()), shellPrefab, 1, "turtle_shell_ground_hit");
}
