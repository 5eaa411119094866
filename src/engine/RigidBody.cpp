/*
 * Connects a component's physics settings and motion with its Box2D body, converting between world
 * units and the solver's. Velocities live in the body while State::IsSolved() holds and in the
 * State otherwise, so they can be set and read either way, whereas forces and torques act only on
 * a solved body. Changed settings are stored in the fields first and then passed on to an existing
 * body. Motion is planar: spin and torque use only z.
 */
#include "engine/Log.h"
#include "engine/PhysicsWorld.h"
#include "engine/StepBlend.h"

#include <algorithm>
#include <limits>

REFLECT_FIELDS(RigidBody, mass, angularDrag, drag, maxAngularVelocity, isKinematic, useGravity, constraints)

namespace
{
// A value that isn't finite would spread to everything that the body touches.
bool IsUsable(Vector3 value, const char* what, const RigidBody& body)
{
    if (IsFinite(value))
        return true;
    Log::Error(std::string("Ignored a ") + what + " that isn't finite", body.Owner());
    return false;
}

// Torque contains length squared, so the scale of lengths counts twice.
constexpr float torqueToSolver = metresPerUnit * metresPerUnit;
} // namespace

RigidBody::~RigidBody()
{
    // The world lets go of the body first, while the state still exists.
    if (state)
        PhysicsWorld::Get().Remove(*this);
    delete state;
}

void RigidBody::OnEnable()
{
    PhysicsWorld::Get().Add(*this);
    StepBlend::Add(GetTransform());
}

void RigidBody::OnDisable()
{
    StepBlend::Remove(GetTransform());
    PhysicsWorld::Get().Remove(*this);
}

RigidBody::State& RigidBody::GetState() const
{
    // The state is made on first need, even from const methods. Plain getters test `state` instead
    // and so don't create one.
    auto* self = const_cast<RigidBody*>(this);
    if (!self->state)
        self->state = new State;
    return *self->state;
}

bool RigidBody::IsMovedByCode() const
{
    // All three bits must be set. A body with both positions frozen but free rotation can still
    // spin, so it is left to the solver.
    constexpr int32_t held = Freeze::PositionX | Freeze::PositionY | Freeze::RotationZ;
    return isKinematic || (constraints & held) == held;
}

void RigidBody::SettingsChanged()
{
    if (state && state->body)
        PhysicsWorld::Get().SetUp(*this);
}

Vector3 RigidBody::Velocity() const
{
    if (!state)
        return {};
    return state->IsSolved() ? FromSolver(state->body->GetLinearVelocity()) : state->storedVelocity;
}

void RigidBody::SetVelocity(Vector3 velocity)
{
    if (!IsUsable(velocity, "velocity", *this))
        return;
    // The stored velocity drops z, since the solver knows only x and y.
    if (State& own = GetState(); own.IsSolved())
        own.body->SetLinearVelocity(ToSolver(velocity));
    else
        own.storedVelocity = {velocity.x, velocity.y, 0};
}

Vector3 RigidBody::AngularVelocity() const
{
    if (!state)
        return {};
    return state->IsSolved() ? Vector3(0, 0, state->body->GetAngularVelocity()) : state->storedAngularVelocity;
}

void RigidBody::SetAngularVelocity(Vector3 velocity)
{
    if (!IsUsable(velocity, "spin", *this))
        return;
    // Limits spin in both directions: with a maximum of 7, a spin of -10 becomes -7. The maximum
    // must not be negative, because std::clamp needs its lower bound first.
    const float spin = std::clamp(velocity.z, -maxAngularVelocity, maxAngularVelocity);
    if (State& own = GetState(); own.IsSolved())
        own.body->SetAngularVelocity(spin);
    else
        own.storedAngularVelocity = {0, 0, spin};
}

void RigidBody::SetMaxAngularVelocity(float value) { maxAngularVelocity = value; }

void RigidBody::SetAngularDrag(float value)
{
    angularDrag = value;
    if (state && state->body)
        state->body->SetAngularDamping(value);
}

void RigidBody::SetMass(float value)
{
    // Written as a negated condition so that NaN, which fails every comparison, is rejected too.
    if (!(value > 0 && value < std::numeric_limits<float>::infinity()))
    {
        Log::Error("A body's mass must be above 0", Owner());
        return;
    }
    mass = value;
    SettingsChanged();
}

Vector3 RigidBody::WorldCentreOfMass() const
{
    // Without a solved body, the object's position stands in for the centre of mass.
    if (!state || !state->IsSolved())
        return GetTransform()->Position();
    return FromSolver(PhysicsWorld::Get().CentreOfMass(*this), state->z);
}

void RigidBody::SetKinematic(bool value)
{
    if (isKinematic == value)
        return;
    isKinematic = value;
    SettingsChanged();
}

void RigidBody::SetUseGravity(bool value)
{
    if (useGravity == value)
        return;
    useGravity = value;
    SettingsChanged();
    // A sleeping body isn't simulated, so it would hang still despite the new setting.
    WakeUp();
}

void RigidBody::SetConstraints(int32_t bits)
{
    if (constraints == bits)
        return;
    constraints = bits;
    SettingsChanged();
    WakeUp();
}

void RigidBody::AddForce(Vector3 force, ForceMode mode)
{
    if (!IsUsable(force, "force", *this))
        return;
    // A force on an unsolved body is dropped, not saved for later.
    State& own = GetState();
    if (!own.IsSolved())
        return;
    const b2Vec2 solved = ToSolver(force);
    switch (mode)
    {
    case ForceMode::Force: own.body->ApplyForceToCenter(solved, true); break;
    // Multiplying by the mass cancels the solver's division: at mass 2, an acceleration of 3 needs
    // a force of 6.
    case ForceMode::Acceleration: own.body->ApplyForceToCenter(mass * solved, true); break;
    // Changes the speed at once by impulse over mass, so an impulse of 6 on mass 2 adds 3.
    case ForceMode::Impulse: own.body->SetLinearVelocity(own.body->GetLinearVelocity() + 1 / mass * solved); break;
    case ForceMode::VelocityChange: own.body->SetLinearVelocity(own.body->GetLinearVelocity() + solved); break;
    }
}

void RigidBody::AddRelativeForce(Vector3 force, ForceMode mode) { AddForce(GetTransform()->Rotation() * force, mode); }

void RigidBody::AddTorque(Vector3 torque, ForceMode mode)
{
    if (!IsUsable(torque, "torque", *this))
        return;
    State& own = GetState();
    if (!own.IsSolved())
        return;
    PhysicsWorld::Get().Refresh(); // the inertia comes from the colliders
    switch (mode)
    {
    case ForceMode::Force: own.body->ApplyTorque(torque.z * torqueToSolver, true); break;
    // Scaling by the inertia makes the effect independent of the body's shape and mass, as with
    // Acceleration in AddForce.
    case ForceMode::Acceleration: own.body->ApplyTorque(torque.z * own.SpinInertia(), true); break;
    case ForceMode::Impulse: own.body->ApplyAngularImpulse(torque.z * torqueToSolver, true); break;
    case ForceMode::VelocityChange: own.body->SetAngularVelocity(own.body->GetAngularVelocity() + torque.z); break;
    }
}

bool RigidBody::IsSleeping() const { return !state || !state->IsSolved() || !state->body->IsAwake(); }

void RigidBody::Sleep()
{
    if (state && state->IsSolved())
        state->body->SetAwake(false);
}

void RigidBody::WakeUp()
{
    if (state && state->IsSolved())
        state->body->SetAwake(true);
}

std::vector<Collider*> RigidBody::Colliders() const
{
    std::vector<Collider*> own = Owner()->GetAllInChildren<Collider>();
    // A child object may have a body of its own, and the search also finds the colliders that
    // belong to it.
    std::erase_if(own, [this](const Collider* collider) { return collider->Body() != this; });
    return own;
}
