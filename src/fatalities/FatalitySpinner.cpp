#include "fatalities/FatalitySpinner.h"

#include "duel/Level.h"
#include "duel/Location.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/FatalityMask.h"
#include "fighters/CharacterBase.h"
#include "sound/AudioManager.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

static const NamedComponent<FatalitySpinner> ADDED;

void FatalitySpinner::StartFatality(const CollisionInfo& infoCollision)
{
    constexpr float rumble = 10; // units
    FatalityBase::StartFatality(infoCollision);
    centre = infoCollision.position;
    side = Victim()->GetTransform()->Position().x < centre.x ? -1.0f : 1.0f;
    collisionEffect = FatalityEffect::EmitEffect(collisionEffectPrefab, CurrentLevel()->GetTransform(), centre, {});
    if (collisionEffect)
        collisionEffect->SetLocalScale({side, 1, 1});
    if (WeaponGeneral* thrown = ThrownWeapon(infoCollision))
        thrown->RemoveFromCharacter(); // collisionEffect is shown in its place
    Victim()->SetAnimation(0, "finish_him", true);
    Shake(rotationDuration + delayBeforeRotation, rumble);
    PlayLoop("spinner_fatality_idle");
}

void FatalitySpinner::UpdateFatality(float deltaTime)
{
    FatalityBase::UpdateFatality(deltaTime);
    if (!isActive || state == State::Sorted)
        return;
    GrowBlade(deltaTime);
    waitingTime += deltaTime;
    if (state == State::Waiting && (waitingTime > delayBeforeRotation || Victim()->IsAffectedInRadius(centre, reach)))
        BeginRotation();
    if (state == State::Spinning)
        Rotate(deltaTime);
    if (state != State::Waiting)
        CutWhatItTouches();
}

void FatalitySpinner::GrowBlade(float deltaTime)
{
    growthTime += deltaTime;
    const float share = collisionRadiusChangeCurve.Evaluate(std::min(growthTime / collisionRadiusChangeDuration, 1.0f));
    reach = Lerp(collisionRadiusBegin, collisionRadiusEnd, share);
}

static bool HangsOn(const RigidBody* part, const RigidBody* holder)
{
    while (part && part != holder)
    {
        const auto* joint = part->Owner()->Get<HingeJoint>();
        part = joint ? joint->ConnectedBody() : nullptr;
    }
    return part;
}

void FatalitySpinner::BeginRotation()
{
    GoLimp();
    RigidBody* trunk = Victim()->RootRigidBody();
    if (!trunk)
        return;
    state = State::Spinning;
    for (RigidBody* part : Victim()->RagdollRigidbodies())
    {
        if (!HangsOn(part, trunk))
            continue;
        part->Owner()->SetLayer(Layer::FirstSingleCollision);
        part->SetUseGravity(false);
        rotatingCharacterRigidbodies.push_back(part);
    }
    trunk->SetKinematic(true);
    const Vector3 way = trunk->GetTransform()->Position() - centre;
    startRadius = way.Length();
    startAngle = way.XY().Angle();
    startTurn = trunk->GetTransform()->Euler().z;
}

// Moves the trunk round the blade, closer and closer; the joints pull the other parts along.
void FatalitySpinner::Rotate(float deltaTime)
{
    constexpr float lowest = 45; // units: the trunk's least height above the ground
    rotationTime += deltaTime;
    RigidBody* trunk = Victim()->RootRigidBody();
    if (!trunk || rotationTime >= rotationDuration)
    {
        EndRotation();
        return;
    }
    const float radius = startRadius * (1 - rotationTime / rotationDuration),
                turn = side * rotationVelocity * rotationTime;
    const bool isMirrored = trunk->GetTransform()->Forward().z < 0;
    Vector3 place = centre + Vector3(Vector2(radius, 0).Rotated(startAngle + turn));
    place.y = std::max(place.y, CurrentLevel()->Location()->GetPositionOnFloor(place.x).y + lowest);
    trunk->GetTransform()->SetPosition(place);
    trunk->GetTransform()->SetEuler({0, isMirrored ? 180.0f : 0.0f, startTurn + (isMirrored ? -turn : turn)});
    constexpr float border = RAGDOLL_RIGIDBODY_VELOCITY_BORDER;
    for (const Ref<RigidBody>& part : rotatingCharacterRigidbodies)
        if (part && part != trunk)
            part->SetVelocity(
                {std::clamp(part->Velocity().x, -border, border), std::clamp(part->Velocity().y, -border, border)});
}

// Cuts off each part that touches the blade, and the trunk once it is close to the blade's middle.
void FatalitySpinner::CutWhatItTouches()
{
    constexpr uint32_t layers = Layer::MaskOf(Layer::FirstSingleCollision) | Layer::MaskOf(Layer::CharacterGuts);
    RigidBody* trunk = Victim()->RootRigidBody();
    if (!trunk)
        return;
    for (const Collider* collider : Physics::OverlapSphere(centre, reach, {.layers = layers}))
        if (RigidBody* part = collider->Body(); part != trunk && HangsOn(part, trunk))
        {
            if (state == State::Stopped)
                BeginRotation();
            CutOff(part);
        }
    if ((trunk->GetTransform()->Position() - centre).Length() > reach * onlyBodyColliderRelativeRadius)
        return;
    EndRotation();
    CutOff(trunk);
    RemoveBlade();
    state = State::Sorted;
}

// The part flies off in the direction of the rotation (the trunk: upwards), and the parts that hang on it fall.
void FatalitySpinner::CutOff(RigidBody* part)
{
    const bool isTrunk = part == Victim()->RootRigidBody();
    const Vector3 position = part->GetTransform()->Position();
    const Vector2 out = (position - centre).XY().Normalized();
    const Vector3 way = isTrunk ? Vector3(0, 1) : Vector3(-out.y * side, out.x * side);
    RemoveDependentRigidbodiesFromRotation(part);
    BreakAllJoint(part);
    part->SetVelocity(way * (isTrunk ? forceBodyAfterCollision : forceAfterCollision));
    part->SetConstraints(inPicturePlane);

    BoneFollower* bone = CachedManager()->GetUtilityBone(part->Owner()->Name());
    if (isTrunk || part->Owner()->Name() == RAGDOLL_HEAD_PART_NAME)
        EmitSplashPair(bone, way);
    if (FatalityMask* mask = CachedMask())
        mask->Activate(CachedManager()->GetCollider(bone), bone);
    FatalityEffect::EmitEffect(removePartEffectPrefab, CurrentLevel()->FXsTransform(), position, {});
    AudioManager::PlayAudioWithKey("spinner_hit_character");
}

// Releases the part and all parts that hang on it, so that they fall.
void FatalitySpinner::RemoveDependentRigidbodiesFromRotation(const RigidBody* part)
{
    const auto isLoose = [part](const Ref<RigidBody>& other) { return HangsOn(other, part); };
    for (const Ref<RigidBody>& loose : rotatingCharacterRigidbodies)
        if (isLoose(loose))
        {
            loose->Owner()->SetLayer(Layer::CharacterGuts);
            loose->SetKinematic(false);
            loose->SetUseGravity(true);
        }
    std::erase_if(rotatingCharacterRigidbodies, isLoose);
}

// The parts that are still joined to the trunk fall together with it.
void FatalitySpinner::EndRotation()
{
    WatchHead();
    state = State::Stopped;
    currentTime = delayAfterRotation;
    RemoveDependentRigidbodiesFromRotation(Victim()->RootRigidBody());
}

void FatalitySpinner::RemoveBlade()
{
    if (collisionEffect)
        collisionEffect->Destroy();
    StopLoops(0.5f);
}

void FatalitySpinner::StopFatality()
{
    if (state == State::Spinning)
        EndRotation();
    RemoveBlade();
    FatalityBase::StopFatality();
}
