#include "engine/PhysicsWorld.h"

#include <algorithm>
#include <limits>

REFLECT_FIELDS(HingeJoint, connectedBody, isToWorld, anchor, connectedAnchor, minAngle, maxAngle, friction, useLimits,
               enableCollision)

namespace
{
constexpr float usualDamping = 0.05f; // times the spring's stiffness

// Converts a point of the world to the solver body's own coordinates.
b2Vec2 PointIn(const SolverBody& body, Vector3 worldPoint)
{
    return b2MulT(b2Rot(body.targetAngle), ToSolver(worldPoint) - body.target);
}
} // namespace

// The joint components keep the settings, since the solver's joints are destroyed when a body leaves the world.

void PhysicsWorld::Add(HingeJoint& joint)
{
    if (!joint.state)
        joint.state = new HingeState;
    hinges.push_back(&joint);
    Build(joint);
}

void PhysicsWorld::Remove(HingeJoint& joint)
{
    if (joint.state)
        Unbuild(joint);
    std::erase(hinges, &joint);
}

void PhysicsWorld::Rebuild(HingeJoint& joint)
{
    if (!joint.IsActiveAndEnabled())
        return;
    Unbuild(joint);
    Build(joint);
}

void PhysicsWorld::Build(HingeJoint& joint)
{
    RigidBody* own = joint.Owner()->Get<RigidBody>();
    RigidBody* other = joint.connectedBody;
    HingeState& state = *joint.state;
    if (state.joint || (!other && !joint.isToWorld) || !Join(state, own, other, joint.enableCollision))
        return;

    const SolverBody& ownSide = *own->state;
    const float otherAngle = other ? other->state->targetAngle : 0;
    const float between = ownSide.targetAngle - otherAngle;
    if (!state.reference)
        state.reference = between;
    else if (state.isReferenceMirrored != ownSide.IsMirrored())
        state.reference = -*state.reference;
    state.isReferenceMirrored = ownSide.IsMirrored();
    // Keeps the joint's angle within half a turn of 0, since turns aren't counted while a body is disabled.
    state.reference = between - std::remainder(between - *state.reference, 2 * b2_pi);

    b2RevoluteJointDef definition;
    definition.bodyA = other ? other->state->body : ground;
    definition.bodyB = ownSide.body;
    definition.collideConnected = true; // MayTouch decides
    definition.localAnchorA = other ? PointIn(*other->state, other->GetTransform()->ToWorld(joint.connectedAnchor))
                                    : ToSolver(joint.connectedAnchor);
    definition.localAnchorB = PointIn(ownSide, joint.GetTransform()->ToWorld(joint.anchor));
    definition.referenceAngle = *state.reference;
    definition.enableMotor = true;
    state.joint = static_cast<b2RevoluteJoint*>(world->CreateJoint(&definition));
    joint.ApplySettings();
}

void PhysicsWorld::Unbuild(HingeJoint& joint)
{
    if (!joint.state->joint)
        return;
    world->DestroyJoint(joint.state->joint);
    joint.state->joint = nullptr;
    Part(*joint.state);
}

void PhysicsWorld::Add(SpringJoint& joint)
{
    if (!joint.state)
        joint.state = new SpringState;
    springs.push_back(&joint);
    Build(joint);
}

void PhysicsWorld::Remove(SpringJoint& joint)
{
    if (joint.state)
        Unbuild(joint);
    std::erase(springs, &joint);
}

void PhysicsWorld::Rebuild(SpringJoint& joint)
{
    if (!joint.IsActiveAndEnabled())
        return;
    Unbuild(joint);
    Build(joint);
}

void PhysicsWorld::Build(SpringJoint& joint)
{
    RigidBody* own = joint.Owner()->Get<RigidBody>();
    RigidBody* other = joint.connectedBody;
    SpringState& state = *joint.state;
    if (state.joint || !other || !Join(state, own, other, joint.enableCollision))
        return;

    state.isOwnPulled = own->state->IsSolved();
    const RigidBody& pulled = state.isOwnPulled ? *own : *other;
    b2MouseJointDef definition;
    definition.bodyA = ground;
    definition.bodyB = pulled.state->body;
    definition.collideConnected = true;
    definition.maxForce = std::numeric_limits<float>::max();
    // The solver attaches the joint to the body at this first target.
    definition.target =
        ToSolver(pulled.GetTransform()->ToWorld(state.isOwnPulled ? joint.anchor : joint.connectedAnchor));
    state.joint = static_cast<b2MouseJoint*>(world->CreateJoint(&definition));
    joint.ApplySettings();
}

void PhysicsWorld::Unbuild(SpringJoint& joint)
{
    if (!joint.state->joint)
        return;
    world->DestroyJoint(joint.state->joint);
    joint.state->joint = nullptr;
    Part(*joint.state);
}

void PhysicsWorld::AimSprings()
{
    for (const SpringJoint* joint : springs)
        if (const SpringState& state = *joint->state; state.joint)
        {
            const Vector3 target = state.isOwnPulled ? state.other->GetTransform()->ToWorld(joint->connectedAnchor)
                                                     : state.own->GetTransform()->ToWorld(joint->anchor);
            state.joint->SetTarget(ToSolver(target));
        }
}

void PhysicsWorld::RefilterAll(const RigidBody& body)
{
    for (const Fixtures* fixtures : colliders)
        if (fixtures->rigidBody == &body)
            Refilter(*fixtures->collider);
}

// ---- Bodies in joints ----

bool PhysicsWorld::Join(JointBodies& joined, RigidBody* own, RigidBody* other, bool mayTouch)
{
    const auto isPresent = [](const RigidBody* body) { return body && body->state && body->state->body; };
    if (!isPresent(own) || (other && !isPresent(other)))
        return false;
    for (RigidBody* body : {own, other})
        if (body && !body->state->IsUpToDate())
            ReadTransform(*body->state);

    joined = {own, other, mayTouch};
    if (other && !mayTouch)
    {
        own->state->passes.push_back(other);
        other->state->passes.push_back(own);
        RefilterAll(*own);
    }
    return true;
}

void PhysicsWorld::Part(JointBodies& joined)
{
    const auto forget = [](RigidBody& body, const RigidBody* other) {
        auto& passes = body.state->passes;
        // Removes only one entry, since another joint may join the same two.
        passes.erase(std::find(passes.begin(), passes.end(), other));
    };
    if (joined.other && !joined.mayTouch)
    {
        forget(*joined.own, joined.other);
        forget(*joined.other, joined.own);
        RefilterAll(*joined.own);
    }
    joined = {};
}

bool PhysicsWorld::Joins(const JointBodies& joined, const SolverBody& body)
{
    return joined.own && (joined.own->state == &body || (joined.other && joined.other->state == &body));
}

void PhysicsWorld::UnbuildJointsOf(const SolverBody& body)
{
    for (HingeJoint* hinge : hinges)
        if (Joins(*hinge->state, body))
            Unbuild(*hinge);
    for (SpringJoint* spring : springs)
        if (Joins(*spring->state, body))
            Unbuild(*spring);
    hasMissingJoints = true;
}

void PhysicsWorld::BuildMissingJoints()
{
    hasMissingJoints = false;
    for (HingeJoint* hinge : hinges)
        Build(*hinge);
    for (SpringJoint* spring : springs)
        Build(*spring);
}

// A joint to the world keeps the body from moving along its frozen axes, but not from turning about its centre of mass.
void PhysicsWorld::BuildFreeze(RigidBody& body)
{
    BodyState& state = *body.state;
    if (state.freeze)
        world->DestroyJoint(std::exchange(state.freeze, nullptr));

    const b2Vec2 centre = state.body->GetWorldCenter();
    const bool isXFrozen = body.constraints & Freeze::PositionX, isYFrozen = body.constraints & Freeze::PositionY;
    if (isXFrozen && isYFrozen)
    {
        b2RevoluteJointDef definition;
        definition.Initialize(ground, state.body, centre);
        definition.collideConnected = true;
        state.freeze = world->CreateJoint(&definition);
    }
    else if (isXFrozen || isYFrozen)
    {
        b2WheelJointDef definition; // lets the body turn and slide along one axis
        definition.Initialize(ground, state.body, centre, isXFrozen ? b2Vec2(0, 1) : b2Vec2(1, 0));
        definition.collideConnected = true;
        state.freeze = world->CreateJoint(&definition);
    }
}

// ---- The components ----

HingeJoint::~HingeJoint()
{
    PhysicsWorld::Get().Remove(*this);
    delete state;
}

void HingeJoint::OnEnable() { PhysicsWorld::Get().Add(*this); }
void HingeJoint::OnDisable() { PhysicsWorld::Get().Remove(*this); }

void HingeJoint::Connect(RigidBody* body)
{
    const Vector3 place = GetTransform()->Position();
    Connect(body, {}, body ? body->GetTransform()->ToLocal(place) : place);
}

void HingeJoint::Connect(RigidBody* body, Vector3 ownAnchor, Vector3 anchorInOther)
{
    connectedBody = body;
    isToWorld = !body;
    anchor = ownAnchor;
    connectedAnchor = anchorInOther;
    if (state)
        state->reference.reset();
    PhysicsWorld::Get().Rebuild(*this);
}

void HingeJoint::SetLimits(float minDegrees, float maxDegrees)
{
    minAngle = minDegrees;
    maxAngle = maxDegrees;
    ApplySettings();
}

void HingeJoint::SetUseLimits(bool value)
{
    useLimits = value;
    ApplySettings();
}

void HingeJoint::SetEnableCollision(bool value)
{
    enableCollision = value;
    PhysicsWorld::Get().Rebuild(*this);
}

void HingeJoint::SetFriction(float torquePerMass)
{
    friction = torquePerMass;
    ApplySettings();
}

float HingeJoint::Angle() const
{
    if (!state || !state->joint)
        return 0;
    const float angle = state->joint->GetJointAngle() * degreesPerRadian;
    return state->isReferenceMirrored ? -angle : angle;
}

float HingeJoint::Gap() const
{
    return state && state->joint ? (state->joint->GetAnchorA() - state->joint->GetAnchorB()).Length() * unitsPerMetre
                                 : 0;
}

void HingeJoint::ApplySettings()
{
    if (!state || !state->joint)
        return;
    const float lower = state->isReferenceMirrored ? -maxAngle : minAngle;
    const float upper = state->isReferenceMirrored ? -minAngle : maxAngle;
    state->joint->SetLimits(lower * radiansPerDegree, upper * radiansPerDegree);
    state->joint->EnableLimit(useLimits);
    state->joint->SetMaxMotorTorque(friction * state->own->Mass());
}

SpringJoint::~SpringJoint()
{
    PhysicsWorld::Get().Remove(*this);
    delete state;
}

void SpringJoint::OnEnable() { PhysicsWorld::Get().Add(*this); }
void SpringJoint::OnDisable() { PhysicsWorld::Get().Remove(*this); }

void SpringJoint::Connect(RigidBody* body, Vector3 ownAnchor, Vector3 anchorInOther)
{
    connectedBody = body;
    anchor = ownAnchor;
    connectedAnchor = anchorInOther;
    PhysicsWorld::Get().Rebuild(*this);
}

void SpringJoint::SetSpring(float newSpring, float newDamper)
{
    spring = newSpring;
    damper = newDamper;
    ApplySettings();
}

void SpringJoint::SetEnableCollision(bool value)
{
    enableCollision = value;
    PhysicsWorld::Get().Rebuild(*this);
}

void SpringJoint::ApplySettings()
{
    if (!state || !state->joint)
        return;
    state->joint->SetStiffness(spring);
    state->joint->SetDamping(damper < 0 ? usualDamping * spring : damper);
}
