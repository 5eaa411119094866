#include "fatalities/FatalityThrow.h"

#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"
#include "fighters/SkeletonRagdoll.h"

#include <algorithm>

static const NamedComponent<FatalityThrow> ADDED;

void FatalityThrow::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    GoLimp();
    ShowStars();
    if (!startFatalityUtilityBone)
        return;
    TearOff(PartAt(startFatalityUtilityBone));
    Victim()->SetCollidersEnabled(false, true); // the ragdoll's colliders stay solid
}

void FatalityThrow::StruckAgain(const CollisionInfo& infoCollision)
{
    const SkeletonRagdoll* ragdoll = CachedManager()->CharacterRagdoll();
    if (!ragdoll->IsActive())
        return;
    for (RigidBody* part : ragdoll->GetRigidbodyArray())
        if (const std::vector<Collider*> outline = part->Colliders();
            !outline.empty() && outline.front() == infoCollision.otherCollider)
            TearOff(part);
}

void FatalityThrow::TearOff(RigidBody* part)
{
    const std::vector<Collider*> outline = part ? part->Colliders() : std::vector<Collider*>();
    Collider* collider = outline.empty() ? nullptr : outline.front();
    const Ref known(collider);
    if (!part || std::find(currentThrowParts.begin(), currentThrowParts.end(), known) != currentThrowParts.end())
        return;
    if (collider)
        currentThrowParts.push_back(known);
    BreakAllJoint(part);
    Plop(part);
    if (part == Victim()->RootRigidBody() || part == Victim()->HeadRigidBody())
        WatchHead();
}

// The loose part hops away from the trunk. If it is the trunk itself, all other parts hop away.
void FatalityThrow::Plop(RigidBody* part)
{
    constexpr float hop = 260, push = 200; // units/s
    const RigidBody* trunk = Victim()->RagdollRigidbody(CharacterBase::BODY_BONE_NAME);
    const Vector3 centre = trunk->GetTransform()->Position();
    for (RigidBody* loose : part == trunk ? Victim()->RagdollRigidbodies() : std::vector{part})
        if (loose != trunk)
        {
            const Vector3 way = loose->GetTransform()->Position() - centre;
            loose->SetVelocity(way.Normalized() * push + Vector3(0, hop));
        }
    EmitPop(part->GetTransform()->Position());
}

void FatalityThrow::StopFatality()
{
    FatalityBase::StopFatality();
    currentThrowParts.clear();
    Victim()->SetPartsCollidersEnabled(true);
}
