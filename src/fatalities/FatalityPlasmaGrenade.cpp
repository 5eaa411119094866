#include "fatalities/FatalityPlasmaGrenade.h"

#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fighters/CharacterBase.h"

static const NamedComponent<FatalityPlasmaGrenade> named;

void FatalityPlasmaGrenade::StartFatality(const CollisionInfo& infoCollision)
{
    FatalityBase::StartFatality(infoCollision);
    SkeletonAnimation* skeleton = CachedManager()->CharacterAnimation();
    skeleton->State().SetAnimation(0, CachedManager()->AnimationGuillotinePose(), true)->mixDuration = 0;
    skeleton->Advance(0);
    Explode();
    MarkWound();
}

void FatalityPlasmaGrenade::Explode()
{
    GoLimp();
    if (!Body())
        return;
    const float force = explodeCharacterForce;
    BreakeParts({"head"}, Vector3(0.1f, 1) * force);
    BreakeParts({"arm_l", "forearm_l", "hand_l"}, Vector3(-1, 1) * force);
    BreakeParts({"arm_r", "forearm_r", "hand_r"}, Vector3(1, 1) * force);
    FreezeParts({"thigh_l", "shin_l", "thigh_r", "shin_r"});

    if (RigidBody* trunk = Victim()->RagdollRigidbody(CharacterBase::BODY_BONE_NAME))
    {
        trunk->SetVelocity(Vector3(0.1f, 0.5f) * force);
        trunk->SetConstraints(inPicturePlane);
        BreakAllJoint(trunk);
    }
    EmitSplashPair(Head());
    EmitSplashPair(Body());
}

void FatalityPlasmaGrenade::BreakeParts(const std::vector<std::string>& bones, Vector3 velocity)
{
    const Vector3 centre = Body()->GetTransform()->Position();
    for (const std::string& bone : bones)
    {
        RigidBody* part = Victim()->RagdollRigidbody(bone);
        if (!part)
            continue;
        part->SetVelocity(velocity);
        part->SetConstraints(inPicturePlane);
        BreakAllJoint(part);

        const Vector3 position = part->GetTransform()->Position();
        if (FatalityEffect* effects = CachedEffect(); effects && &bone == &bones.front()) // it hangs on the trunk
            effects->EmitBloodEffect(Victim()->CharacterType(), Body()->GetTransform(), position,
                                     {0, 0, (position - centre).XY().Angle()});
    }
}

// Out of the ragdoll, so that they stay when it goes.
void FatalityPlasmaGrenade::FreezeParts(const std::vector<std::string>& bones)
{
    for (const std::string& bone : bones)
        if (RigidBody* part = Victim()->RagdollRigidbody(bone))
        {
            part->SetConstraints(Freeze::All);
            part->GetTransform()->SetParent(GetTransform()->Parent());
        }
}
