#include "engine/PhysicsWorld.h"

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/SceneryCollider.h"

#include <cstddef>
#include <limits>

namespace
{
// A step can have several substeps, in which bodies should move no farther than longestSubstep. This keeps joints
// together, and fast bodies out of each other, better than more iterations would. A step with only one substep has
// twice the iterations.
constexpr float longestSubstep = 8 * metresPerUnit;
constexpr int mostSubsteps = 4;
constexpr int velocityIterations = 3, positionIterations = 2;

// If the game itself moves a body farther than this in one step, the body jumps: it pushes nothing on the way.
constexpr float jumpDistance = 180 * metresPerUnit;
constexpr float jumpAngle = 1.5f; // radians

constexpr float rollingDrag = 4; // per second; balls would roll on for minutes without it

constexpr Quaternion halfTurn{0, 1, 0, 0}; // about y, for objects that face left

Quaternion TurnAboutZ(float radians) { return {0, 0, std::sin(radians / 2), std::cos(radians / 2)}; }

float Wrapped(float radians) { return std::abs(radians) < b2_pi ? radians : std::remainder(radians, 2 * b2_pi); }

bool IsAt(const b2Body& body, b2Vec2 position, float angle)
{
    return body.GetPosition() == position && body.GetAngle() == angle;
}

// A collider's place in its carrier's frame.
FlatMap PlaceIn(const SolverBody& carrier, const Matrix& world)
{
    const b2Rot turn(carrier.targetAngle);
    const auto turnedBack = [turn](Vector3 v) {
        return Vector2{turn.c * v.x + turn.s * v.y, turn.c * v.y - turn.s * v.x};
    };
    return {turnedBack(world.right), turnedBack(world.up), turnedBack(world.origin - FromSolver(carrier.target))};
}

void WakeTouching(b2Body& body)
{
    for (b2ContactEdge* edge = body.GetContactList(); edge; edge = edge->next)
        if (edge->contact->IsTouching())
            edge->other->SetAwake(true);
}

template <class T>
void RemoveAtIndex(std::vector<T*>& list, T* item)
{
    list[item->index] = list.back();
    list[item->index]->index = item->index;
    list.pop_back();
}

template <class T>
void AddAtIndex(std::vector<T*>& list, T* item)
{
    item->index = list.size();
    list.push_back(item);
}
} // namespace

b2Sweep SolverBody::Sweep() const
{
    b2Sweep sweep;
    sweep.localCenter = body->GetLocalCenter();
    sweep.c0 = startCentre;
    sweep.a0 = startAngle;
    sweep.c = body->GetWorldCenter();
    sweep.a = body->GetAngle();
    sweep.alpha0 = 0;
    return sweep;
}

PhysicsWorld& PhysicsWorld::Get()
{
    static PhysicsWorld& world = *new PhysicsWorld; // never destroyed: colliders may use it until the program ends
    return world;
}

PhysicsWorld::PhysicsWorld() { Reset(); }

void PhysicsWorld::Reset()
{
    while (!hinges.empty())
        Remove(*hinges.back());
    while (!springs.empty())
        Remove(*springs.back());
    while (!bodies.empty())
        Remove(*bodies.back());
    while (!colliders.empty())
        Remove(*colliders.back()->collider);
    while (!settledColliders.empty())
        Remove(*settledColliders.back()->collider);
    touches.clear();
    events.clear();

    // A new world, since the old one has an internal order that would make two equal matches differ.
    world = std::make_unique<b2World>(ToSolver(Physics::gravity));
    world->SetContinuousPhysics(false); // it tears joints apart; short substeps replace it
    world->SetAutoClearForces(false);   // a force lasts for all substeps of its step
    world->SetContactFilter(this);
    world->SetContactListener(this);
    const b2BodyDef still;
    ground = world->CreateBody(&still);
    scenery.body = ground;
    scenery.isMovedByCode = true;
}

void PhysicsWorld::Step()
{
    ReadTransforms(0);
    BeginMoves();
    previousTouches.swap(touches);
    touches.clear();
    const int substeps = CountSubsteps();
    const int care = substeps == 1 ? 2 : 1;
    for (int i = 0; i < substeps; ++i)
        world->Step(Clock::fixedStep / substeps, care * velocityIterations, care * positionIterations);
    world->ClearForces();
    LimitSpins();
    WriteTransforms();

    CollectSolvedTouches();
    CollectOwnTouches();
    CompareTouches();
    BrakeBalls();
    EndMoves();
}

void PhysicsWorld::Refresh(uint32_t layers)
{
    ReadTransforms(layers);
    for (SolverBody* moved : solverBodies)
        if (moved->hasMoved && !IsAt(*moved->body, moved->target, moved->targetAngle))
            moved->body->SetTransform(moved->target, moved->targetAngle);
}

// ---- Reading transforms ----

void PhysicsWorld::AddSolverBody(SolverBody& added, Transform* transform, b2BodyType type)
{
    b2BodyDef definition;
    definition.type = type;
    added.body = world->CreateBody(&definition);
    added.transform = transform;
    added.base = {};
    // Matches no transform, so that ReadTransform also reads the rotation.
    added.seen.origin.x = std::numeric_limits<float>::quiet_NaN();
    added.seen.right = {};
    added.isMovedByCode = type != b2_dynamicBody;
    added.isNew = true;
    added.hasMoved = false;
    AddAtIndex(solverBodies, &added);

    ReadTransform(added);
    added.body->SetTransform(added.target, added.targetAngle);
}

void PhysicsWorld::RemoveSolverBody(SolverBody& removed)
{
    RemoveAtIndex(solverBodies, &removed);
    world->DestroyBody(removed.body);
    removed.body = nullptr;
}

// The colliders on the bones of fighters move a little in each step, but are mostly far from everything. So their
// transforms are skipped while nothing may meet them and no query searches their layer.
void PhysicsWorld::ReadTransforms(uint32_t neededLayers)
{
    for (const RigidBody* body : bodies)
        if (BodyState& state = *body->state; (state.IsSolved() || state.body->GetJointList()) && !state.IsUpToDate())
            ReadTransform(state);

    const auto isOnlyMet = [](const Fixtures& fixtures) {
        return fixtures.ownCarrier && !(fixtures.collider->isSolid && IsHeard(fixtures));
    };
    meetingPlaces.clear();
    for (size_t i = 0; i < colliders.size();)
    {
        Fixtures& fixtures = *colliders[i];
        if (!fixtures.carrier || fixtures.parent != fixtures.collider->GetTransform()->Parent())
            FindCarrier(fixtures);
        if (const int32_t layer = fixtures.collider->Owner()->Layer(); layer != fixtures.layer)
        {
            fixtures.layer = layer;
            Refilter(*fixtures.collider);
        }

        if (!isOnlyMet(fixtures))
        {
            ReadCollider(fixtures);
            AddMeetingPlace(fixtures);
        }
        if (fixtures.carrier == &scenery && !IsHeard(fixtures))
            SetSettled(fixtures, true); // the last collider takes its place in the list, so `i` stays
        else
            ++i;
    }
    const bool isAnyoneNear = neededLayers || !meetingPlaces.empty(); // otherwise it doesn't matter what has moved
    const auto isStill = [](const Fixtures& fixtures) {
        return !fixtures.isShapeStale && fixtures.ownCarrier->IsUpToDate();
    };
    for (Fixtures* fixtures : colliders)
    {
        if (!isOnlyMet(*fixtures) || (isAnyoneNear && isStill(*fixtures)))
            continue;
        if (neededLayers & Layer::MaskOf(fixtures->layer) || MayBeMet(*fixtures))
            ReadCollider(*fixtures);
        else
            fixtures->ownCarrier->isNew = true;
    }

    haveShapesChanged = false;

    for (RigidBody* body : bodies)
        if (body->state->isMassStale)
            UpdateMass(*body);
    if (hasMissingJoints)
        BuildMissingJoints();
}

void PhysicsWorld::ReadCollider(Fixtures& fixtures)
{
    SolverBody& carrier = *fixtures.carrier;
    if (fixtures.ownCarrier && !carrier.IsUpToDate())
        ReadTransform(carrier);
    // Code may have moved a collider that isn't on its carrier's own object.
    if (fixtures.isShapeStale || carrier.transform != fixtures.collider->GetTransform() ||
        fixtures.seenReshapes != carrier.reshapeCount)
        BuildShapes(fixtures);
}

void PhysicsWorld::AddMeetingPlace(const Fixtures& fixtures)
{
    if (!fixtures.collider->isSolid || fixtures.carrier == &scenery)
        return;
    const float way = fixtures.carrier->body->GetLinearVelocity().Length() * Clock::fixedStep;
    meetingPlaces.push_back({fixtures.layer, fixtures.carrier->target, fixtures.reach + way + jumpDistance});
}

bool PhysicsWorld::MayBeMet(const Fixtures& fixtures) const
{
    if (!fixtures.collider->isSolid || fixtures.isShapeStale)
        return fixtures.collider->isSolid;
    return std::any_of(meetingPlaces.begin(), meetingPlaces.end(), [&](const MeetingPlace& place) {
        const auto isNear = [&](b2Vec2 at) { return b2Distance(place.centre, at) < place.radius + fixtures.reach; };
        return Layer::Meet(place.layer, fixtures.layer) &&
               (isNear(fixtures.carrier->body->GetPosition()) || // its last place in the solver
                isNear(ToSolver(fixtures.collider->GetTransform()->Position())));
    });
}

void PhysicsWorld::ReadTransform(SolverBody& moved)
{
    const Matrix& place = moved.transform->World();
    const bool wasFinite = IsFinite(moved.seen.origin);
    const bool isTurned = std::memcmp(&moved.seen, &place, offsetof(Matrix, origin)) != 0;
    moved.seen = place;
    if (!IsFinite(place.origin) || !IsFinite(place.right) || !IsFinite(place.up))
    {
        if (wasFinite)
            Log::Error("Its place isn't finite; physics keeps the last one", moved.transform->Object());
        return;
    }

    if (isTurned)
    {
        const Quaternion rotation = moved.transform->Rotation();
        Quaternion turn = rotation * moved.base.Inverse();
        const bool isMirrored = turn.z * turn.z + turn.w * turn.w < 0.5f;
        if (isMirrored)
        {
            moved.base = halfTurn * moved.base;
            turn = rotation * moved.base.Inverse();
        }
        const float angle = 2 * std::atan2(turn.z, turn.w);
        if (turn.x * turn.x + turn.y * turn.y > 1e-6f) // also tilted out of the plane
            moved.base = TurnAboutZ(-angle) * rotation;
        moved.targetAngle += Wrapped(angle - moved.targetAngle); // the sum isn't wrapped: joints count whole turns
        ++moved.reshapeCount;
        if (isMirrored)
            UnbuildJointsOf(moved);
    }
    moved.target = ToSolver(place.origin);
    moved.z = place.origin.z;

    if (moved.isMovedByCode)
    {
        if (!moved.hasMoved)
        {
            moved.startCentre = moved.body->GetPosition();
            moved.startAngle = moved.body->GetAngle();
        }
        moved.hasMoved = true;
    }
    else
    {
        moved.body->SetTransform(moved.target, moved.targetAngle); // velocities stay
        moved.body->SetAwake(true);
        static_cast<BodyState&>(moved).isMassStale = true; // UpdateMass then renews the joint for frozen axes
    }
}

// A collider is carried by the nearest enabled body on its object or above, unless code moves that body. Then each
// collider follows its own transform, since colliders on bones also move within the body.
void PhysicsWorld::FindCarrier(Fixtures& fixtures)
{
    DestroyShapes(fixtures);
    Transform* transform = fixtures.collider->GetTransform();
    fixtures.parent = transform->Parent();
    fixtures.rigidBody = nullptr;
    for (Transform* at = transform; at && !fixtures.rigidBody; at = at->Parent())
        if (auto* found = at->Object()->Get<RigidBody>(); found && found->state && found->state->body)
            fixtures.rigidBody = found;

    if (fixtures.rigidBody && !fixtures.rigidBody->state->isMovedByCode)
    {
        fixtures.carrier = fixtures.rigidBody->state;
        return;
    }
    if (!fixtures.rigidBody && fixtures.collider->As<SceneryCollider>())
    {
        fixtures.carrier = &scenery;
        return;
    }
    fixtures.ownCarrier = std::make_unique<SolverBody>();
    AddSolverBody(*fixtures.ownCarrier, transform, fixtures.rigidBody ? b2_kinematicBody : b2_staticBody);
    fixtures.carrier = fixtures.ownCarrier.get();
}

void PhysicsWorld::BuildShapes(Fixtures& fixtures)
{
    const Collider& collider = *fixtures.collider;
    SolverBody& carrier = *fixtures.carrier;
    const FlatMap place = PlaceIn(carrier, collider.GetTransform()->World());
    fixtures.seenReshapes = carrier.reshapeCount;
    if (!fixtures.isShapeStale && place.IsCloseTo(fixtures.place))
        return;

    for (b2Fixture* piece : fixtures.pieces)
        carrier.body->DestroyFixture(piece);
    fixtures.pieces.clear();
    fixtures.place = place;
    fixtures.reach = 0;
    fixtures.isShapeStale = false;
    fixtures.freshStep = stepNumber;

    b2FixtureDef definition;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&fixtures);
    definition.density = 0; // UpdateMass sets the mass
    definition.friction = collider.Friction();
    definition.restitution = collider.Bounciness();
    SolverShapes::Of(collider, place).ForEach([&](const b2Shape& shape) {
        definition.shape = &shape;
        const b2AABB& box = fixtures.pieces.emplace_back(carrier.body->CreateFixture(&definition))->GetAABB(0);
        const b2Vec2 corner = b2Abs(box.GetCenter() - carrier.body->GetPosition()) + box.GetExtents();
        fixtures.reach = std::max(fixtures.reach, corner.Length());
    });
    if (fixtures.rigidBody)
        fixtures.rigidBody->state->isMassStale = true;
    carrier.body->SetAwake(true);
}

// Also separates the collider from its carrier.
void PhysicsWorld::DestroyShapes(Fixtures& fixtures)
{
    if (fixtures.ownCarrier)
    {
        RemoveSolverBody(*fixtures.ownCarrier);
        fixtures.ownCarrier.reset();
    }
    else if (fixtures.carrier)
    {
        for (b2Fixture* piece : fixtures.pieces)
            fixtures.carrier->body->DestroyFixture(piece);
        if (fixtures.rigidBody)
            fixtures.rigidBody->state->isMassStale = true;
    }
    fixtures.pieces.clear();
    fixtures.carrier = nullptr;
    fixtures.isShapeStale = true;
    haveShapesChanged = true;
}

void PhysicsWorld::SetSettled(Fixtures& fixtures, bool value)
{
    if (fixtures.isSettled == value)
        return;
    fixtures.isSettled = value;
    RemoveAtIndex(value ? colliders : settledColliders, &fixtures);
    AddAtIndex(value ? settledColliders : colliders, &fixtures);
}

// ---- Colliders and rigid bodies ----

void PhysicsWorld::Add(Collider& collider)
{
    collider.fixtures = new Fixtures(&collider);
    AddAtIndex(colliders, collider.fixtures);
    haveShapesChanged = true;
}

void PhysicsWorld::Remove(Collider& collider)
{
    if (!collider.fixtures)
        return;
    DestroyShapes(*collider.fixtures);
    SetSettled(*collider.fixtures, false);
    RemoveAtIndex(colliders, collider.fixtures);
    delete std::exchange(collider.fixtures, nullptr);
    Forget(collider);
}

void PhysicsWorld::Add(RigidBody& body)
{
    BodyState& state = body.GetState();
    AddSolverBody(state, body.GetTransform(), body.IsMovedByCode() ? b2_kinematicBody : b2_dynamicBody);
    state.body->SetLinearVelocity(ToSolver(state.storedVelocity));
    state.body->SetAngularVelocity(state.storedAngularVelocity.z);
    bodies.push_back(&body);
    SetUp(body);

    for (Fixtures* fixtures : colliders)
        if (fixtures->carrier && fixtures->collider->GetTransform()->IsBelow(body.GetTransform()))
            DestroyShapes(*fixtures);
    hasMissingJoints = true;
}

void PhysicsWorld::Remove(RigidBody& body)
{
    BodyState& state = *body.state;
    if (!state.body)
        return;
    for (Fixtures* fixtures : colliders)
        if (fixtures->rigidBody == &body)
        {
            DestroyShapes(*fixtures);
            fixtures->rigidBody = nullptr;
        }
    UnbuildJointsOf(state);
    state.freeze = nullptr; // destroyed with the body
    RemoveSolverBody(state);
    bodies.erase(std::find(bodies.begin(), bodies.end(), &body));
    state.storedVelocity = state.storedAngularVelocity = {};
}

void PhysicsWorld::ShapeChanged(Collider& collider)
{
    if (!collider.fixtures)
        return;
    collider.fixtures->isShapeStale = true;
    SetSettled(*collider.fixtures, false);
    haveShapesChanged = true;
}

b2Vec2 PhysicsWorld::CentreOfMass(const RigidBody& body)
{
    const BodyState& state = *body.state;
    if (haveShapesChanged || state.isMassStale || !state.IsUpToDate())
        Refresh(0);
    return state.body->GetWorldCenter();
}

void PhysicsWorld::Refilter(Collider& collider)
{
    if (!collider.fixtures)
        return;
    collider.fixtures->freshStep = stepNumber;
    for (b2Fixture* piece : collider.fixtures->pieces)
        piece->Refilter();
}

void PhysicsWorld::SetUp(RigidBody& body)
{
    BodyState& state = *body.state;
    if (state.isMovedByCode != body.IsMovedByCode())
    {
        UnbuildJointsOf(state); // isMovedByCode decides which body a spring pulls
        state.isMovedByCode = body.IsMovedByCode();
        state.hasMoved = state.isNew = state.isMovedByCode;
        state.body->SetType(state.isMovedByCode ? b2_kinematicBody : b2_dynamicBody);
        if (state.isMovedByCode)
        {
            state.body->SetLinearVelocity({0, 0});
            state.body->SetAngularVelocity(0);
            state.storedVelocity = state.storedAngularVelocity = {};
        }
        else
        {
            state.body->SetTransform(state.target, state.targetAngle);
            state.body->SetLinearVelocity(ToSolver(state.storedVelocity));
            state.body->SetAngularVelocity(state.storedAngularVelocity.z);
        }
        for (Fixtures* fixtures : colliders)
            if (fixtures->rigidBody == &body)
                DestroyShapes(*fixtures);
    }
    state.body->SetGravityScale(body.UseGravity() ? 1 : 0);
    state.body->SetLinearDamping(body.drag);
    state.body->SetAngularDamping(body.AngularDrag());
    state.body->SetFixedRotation(body.Constraints() & Freeze::RotationZ);
    state.isMassStale = true;
}

// Spreads the body's mass evenly over the area of the colliders with hasMass, or of all colliders if there are none.
void PhysicsWorld::UpdateMass(RigidBody& body)
{
    BodyState& state = *body.state;
    state.isMassStale = false;
    state.hasBall = false;
    if (state.isMovedByCode)
        return;

    b2MassData solid{0, {0, 0}, 0}, triggers{0, {0, 0}, 0};
    for (Fixtures* fixtures : colliders)
    {
        if (fixtures->carrier != &state)
            continue;
        fixtures->hasMass |= !fixtures->collider->IsTrigger();
        b2MassData& sum = fixtures->hasMass ? solid : triggers;
        for (const b2Fixture* piece : fixtures->pieces)
        {
            b2MassData part;
            piece->GetShape()->ComputeMass(&part, 1);
            sum.mass += part.mass;
            sum.center += part.mass * part.center;
            sum.I += part.I;
            state.hasBall |= piece->GetType() == b2Shape::e_circle;
        }
    }
    b2MassData whole = solid.mass > 0 ? solid : triggers;
    if (whole.mass > 0)
        whole.center *= 1 / whole.mass;
    else
        whole = {1, {0, 0}, 0.1f}; // no shape: like a disk with a radius of 45 units
    const float scale = body.Mass() / whole.mass;
    whole.mass *= scale;
    whole.I *= scale;

    // SetMassData changes the velocity to suit the new centre of mass, but the velocity that was set must stay.
    const b2Vec2 velocity = state.body->GetLinearVelocity();
    state.body->SetMassData(&whole);
    state.body->SetLinearVelocity(velocity);
    BuildFreeze(body);
}

// ---- The step ----

void PhysicsWorld::BeginMoves()
{
    for (SolverBody* solverBody : solverBodies)
    {
        SolverBody& moved = *solverBody;
        b2Body& body = *moved.body;
        if (!moved.hasMoved)
        {
            moved.startCentre = body.GetWorldCenter();
            moved.startAngle = body.GetAngle();
            continue;
        }

        // A RigidBody that code moves has no shapes of its own, since its colliders follow their own transforms.
        // Without joints, it can't move anything else.
        const bool isAlone = !body.GetFixtureList() && !body.GetJointList();
        const b2Vec2 way = moved.target - moved.startCentre;
        const float turn = moved.targetAngle - moved.startAngle;
        if (isAlone || moved.isNew || way.Length() > jumpDistance || std::abs(turn) > jumpAngle)
        {
            moved.startCentre = moved.target;
            moved.startAngle = moved.targetAngle;
            WakeTouching(body);
            body.SetTransform(moved.target, moved.targetAngle);
            continue;
        }
        if (!IsAt(body, moved.startCentre, moved.startAngle))
            body.SetTransform(moved.startCentre, moved.startAngle);
        if (body.GetType() == b2_staticBody)
            body.SetType(b2_kinematicBody); // static bodies don't push others
        body.SetLinearVelocity(1 / Clock::fixedStep * way);
        body.SetAngularVelocity(turn / Clock::fixedStep);
    }
    LimitSpins();
    AimSprings();
}

int PhysicsWorld::CountSubsteps() const
{
    float topSpeed = 0; // squared
    bool isAnyFree = false; // if only code moves bodies, one substep is enough
    for (const SolverBody* moved : solverBodies)
    {
        topSpeed = std::max(topSpeed, moved->body->GetLinearVelocity().LengthSquared());
        isAnyFree |= moved->body->GetType() == b2_dynamicBody && moved->body->IsAwake();
    }
    if (!isAnyFree)
        return 1;
    const float needed = std::ceil(std::sqrt(topSpeed) * Clock::fixedStep / longestSubstep);
    return static_cast<int>(std::clamp<float>(needed, 1, mostSubsteps));
}

void PhysicsWorld::EndMoves()
{
    for (SolverBody* moved : solverBodies)
    {
        if (!moved->hasMoved)
            continue;
        moved->hasMoved = moved->isNew = false;
        moved->body->SetLinearVelocity({0, 0});
        moved->body->SetAngularVelocity(0);
    }
}

void PhysicsWorld::LimitSpins()
{
    for (const RigidBody* body : bodies)
        if (b2Body& solved = *body->state->body; std::abs(solved.GetAngularVelocity()) > body->MaxAngularVelocity())
            solved.SetAngularVelocity(std::copysign(body->MaxAngularVelocity(), solved.GetAngularVelocity()));
}

void PhysicsWorld::WriteTransforms()
{
    const auto write = [](SolverBody& moved) {
        moved.transform->SetPosition(FromSolver(moved.target, moved.z));
        moved.transform->SetRotation(TurnAboutZ(moved.targetAngle) * moved.base);
    };

    std::vector<SolverBody*>& written = writtenBodies;
    written.clear();
    for (const RigidBody* body : bodies)
    {
        BodyState& state = *body->state;
        if (state.isMovedByCode || IsAt(*state.body, state.target, state.targetAngle))
            continue;
        state.target = state.body->GetPosition();
        state.targetAngle = state.body->GetAngle();
        write(state);
        written.push_back(&state);
    }
    for (SolverBody* moved : written)
    {
        // Writing a transform also moves the objects below it, which may have bodies of their own.
        const Vector3 difference = moved->transform->Position() - FromSolver(moved->target, moved->z);
        if (difference.LengthSquared() > 1e-4f)
            write(*moved);
        moved->seen = moved->transform->World();
    }
}

void PhysicsWorld::BrakeBalls()
{
    for (const RigidBody* body : bodies)
        if (BodyState& state = *body->state; state.hasBall)
            state.body->SetAngularDamping(std::max(body->AngularDrag(), state.doesBallTouch ? rollingDrag : 0));
}
