#pragma once

#include "engine/Physics.h"
#include "engine/SceneObject.h"

#include <box2d/b2_distance.h>
#include <box2d/b2_time_of_impact.h>
#include <box2d/box2d.h>

#include <array>
#include <cstring>
#include <memory>
#include <utility>

// The solver's side of physics; only the sources behind Physics.h include it. The solver works in metres, in the
// picture's plane. One metre is 100 units, so that sizes and speeds lie where it is accurate and its sleep limit is
// 1 unit/s.

constexpr float metresPerUnit = 0.01f;
constexpr float unitsPerMetre = 100;

inline b2Vec2 ToSolver(Vector3 v) { return {v.x * metresPerUnit, v.y * metresPerUnit}; }
inline Vector3 FromSolver(b2Vec2 v, float z = 0) { return {v.x * unitsPerMetre, v.y * unitsPerMetre, z}; }

// A flat map into a body's own frame, in units.
struct FlatMap
{
    Vector2 right{1, 0}, up{0, 1}, origin;

    Vector2 Point(Vector2 p) const { return right * p.x + up * p.y + origin; }
    bool IsCloseTo(const FlatMap& other) const; // so that rounding doesn't rebuild shapes
};

// What the solver takes for one collider: convex pieces of at most 8 corners, and balls.
struct SolverShapes
{
    std::vector<b2PolygonShape> polygons;
    std::vector<b2CircleShape> balls;

    // Empty for a shape without area.
    static SolverShapes Of(const Collider& collider, const FlatMap& place);
    // At its place in the world.
    static SolverShapes Of(const Collider& collider);

    template <class Visitor>
    void ForEach(Visitor visit) const
    {
        for (const b2PolygonShape& polygon : polygons)
            visit(polygon);
        for (const b2CircleShape& ball : balls)
            visit(ball);
    }
};

// One of the solver's bodies and the transform that it goes with.
struct SolverBody
{
    b2Body* body = nullptr;
    Transform* transform = nullptr;
    size_t index = 0; // in the world's list

    Matrix seen;     // the transform's place when the two last agreed
    Quaternion base; // the transform's rotation is a turn about z after this; a half turn about y mirrors it
    float z = 0;

    uint32_t reshapeCount = 0; // times it was turned out of the plane, mirrored or scaled: shapes look at it

    // The transform's place in the solver's terms.
    b2Vec2 target{0, 0};
    float targetAngle = 0;

    // Moved by code: it travels from its start to its target during the step, with the speed that this takes.
    bool isMovedByCode = false;
    bool hasMoved = false; // since the last step
    bool isNew = true;     // appears where it is, without a way there: just made, or far from everything until now

    // Where the step began, for the sweeps of the contacts that the solver doesn't know.
    b2Vec2 startCentre{0, 0};
    float startAngle = 0;

    bool IsMirrored() const { return (base * Vector3(0, 0, 1)).z < 0; }
    bool IsUpToDate() const { return std::memcmp(&seen, &transform->World(), sizeof(Matrix)) == 0; }
    b2Sweep Sweep() const; // from the step's start to its end
};

struct Collider::Fixtures
{
    explicit Fixtures(Collider* collider)
        : collider(collider), hasMass(!collider->IsTrigger()), layer(collider->Owner()->Layer())
    {
    }

    Collider* collider;
    bool hasMass; // unless it has been a trigger from the start: a blade that begins to cut through weighs on
    size_t index = 0; // in the world's list that it is in
    bool isSettled = false; // scenery, built: nobody looks at its place again
    RigidBody* rigidBody = nullptr;
    SolverBody* carrier = nullptr; // empty until the next refresh
    std::unique_ptr<SolverBody> ownCarrier; // of a collider that the solver doesn't move
    std::vector<b2Fixture*> pieces;
    FlatMap place;                     // of the shape in the carrier's frame
    float reach = 0;                   // metres from the carrier's place to the shape's farthest corner, or more
    const Transform* parent = nullptr; // when its body was looked for
    uint32_t seenReshapes = 0;
    int32_t layer;
    bool isShapeStale = true;

    // For the search for contacts that the solver doesn't know.
    uint32_t freshStep = 0; // in which it may overlap something without having moved
    uint32_t lastSearch = 0; // that found it
};

struct RigidBody::State : SolverBody
{
    b2Joint* freeze = nullptr; // holds frozen axes
    Vector3 storedVelocity, storedAngularVelocity; // while the solver doesn't move it
    std::vector<const RigidBody*> passes;          // joined bodies that it may not touch
    bool isMassStale = true;
    bool hasBall = false, doesBallTouch = false;

    bool IsSolved() const { return body && !isMovedByCode; }
    float SpinInertia() const { return body->GetInertia() - body->GetMass() * body->GetLocalCenter().LengthSquared(); }
};

// While both bodies are in the world.
struct JointBodies
{
    RigidBody* own = nullptr;
    RigidBody* other = nullptr; // none: the world
    bool mayTouch = true;
};

struct HingeJoint::State : JointBodies
{
    b2RevoluteJoint* joint = nullptr;
    // The angle between the bodies that counts as 0. It outlives the solver's joint.
    std::optional<float> reference;
    bool isReferenceMirrored = false;
};

struct SpringJoint::State : JointBodies
{
    b2MouseJoint* joint = nullptr; // pulls the body that code doesn't move
    bool isOwnPulled = true;
};

// Two colliders that touched during a step. (Input has fingers called Touch.)
struct ColliderTouch
{
    // One collider's side of it.
    struct Side
    {
        Collider* collider;
        b2Vec2 velocity{0, 0};      // of the body, before the impact
        b2Vec2 pointVelocity{0, 0}; // of the body where the two touch
    };
    Side first, second; // in the order of creation
    bool isTrigger = false;
    bool isTouching = false; // still, at the step's end
    int pointCount = 0;
    std::array<b2Vec2, b2_maxManifoldPoints> points{}; // the deepest first
    uint32_t order = 0; // of being found

    uint64_t Key() const
    {
        return static_cast<uint64_t>(first.collider->CreationNumber()) << 32 | second.collider->CreationNumber();
    }
};

struct ContactEvent
{
    enum Kind
    {
        Enter,
        Stay,
        Exit
    };
    Kind kind;
    ColliderTouch touch;
};

// Shapes without the skin that the solver gives them.
b2DistanceProxy ExactShape(const b2Shape& shape);
// The share of the sweeps after which two shapes touch; above 1 if they don't.
float TimeOfTouch(const b2DistanceProxy& a, const b2Sweep& sweepA, const b2DistanceProxy& b, const b2Sweep& sweepB);

class PhysicsWorld : b2ContactFilter, b2ContactListener
{
public:
    using Fixtures = Collider::Fixtures;
    using BodyState = RigidBody::State;
    using HingeState = HingeJoint::State;
    using SpringState = SpringJoint::State;

    static PhysicsWorld& Get();

    PhysicsWorld();
    void Reset();

    void Step();
    void DeliverContacts();

    // Brings the solver up to what code has changed: new colliders, moved transforms. Every query begins with it and
    // says which layers it looks at.
    void Refresh(uint32_t layers = Layer::All);

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    void Add(HingeJoint& joint);
    void Remove(HingeJoint& joint);
    void Rebuild(HingeJoint& joint);
    void Add(SpringJoint& joint);
    void Remove(SpringJoint& joint);
    void Rebuild(SpringJoint& joint);

    void ShapeChanged(Collider& collider);
    // Where its mass lies now, without a refresh of all others if code has changed nothing about it.
    b2Vec2 CentreOfMass(const RigidBody& body);
    void Refilter(Collider& collider); // after a change of what it may touch
    void SetUp(RigidBody& body); // after a change of its settings

    // Whether two colliders may touch at all.
    static bool MayTouch(const Fixtures& a, const Fixtures& b);
    // Whether the solver keeps them apart; the others only notice each other.
    static bool AreSolved(const Fixtures& a, const Fixtures& b);
    static Fixtures& Of(const b2Fixture* piece)
    {
        return *reinterpret_cast<Fixtures*>(const_cast<b2Fixture*>(piece)->GetUserData().pointer);
    }
    static Fixtures* FixturesOf(const Collider& collider) { return collider.fixtures; }

    template <class Visitor> // bool(b2Fixture*): false ends it
    void ForEachIn(const b2AABB& box, Visitor visit)
    {
        struct Callback : b2QueryCallback
        {
            explicit Callback(Visitor& visit) : visit(visit) {}
            bool ReportFixture(b2Fixture* fixture) override { return visit(fixture); }
            Visitor& visit;
        } callback(visit);
        world->QueryAABB(&callback, box);
    }

    const std::vector<RigidBody*>& Bodies() const { return bodies; }

private:
    // Transforms to bodies
    void ReadTransforms(uint32_t neededLayers); // of these all, of others what may meet something
    void ReadTransform(SolverBody& moved);
    void ReadCollider(Fixtures& fixtures);
    void AddMeetingPlace(const Fixtures& fixtures);
    bool MayBeMet(const Fixtures& fixtures) const;
    void FindCarrier(Fixtures& fixtures);
    void BuildShapes(Fixtures& fixtures);
    void SetSettled(Fixtures& fixtures, bool value);
    void DestroyShapes(Fixtures& fixtures);
    void AddSolverBody(SolverBody& added, Transform* transform, b2BodyType type);
    void RemoveSolverBody(SolverBody& removed);
    void UpdateMass(RigidBody& body);
    void BuildFreeze(RigidBody& body);
    void Build(HingeJoint& joint);
    void Build(SpringJoint& joint);
    void Unbuild(HingeJoint& joint);
    void Unbuild(SpringJoint& joint);
    void UnbuildJointsOf(const SolverBody& body);
    void BuildMissingJoints();
    bool Join(JointBodies& joined, RigidBody* own, RigidBody* other, bool mayTouch);
    void Part(JointBodies& joined);
    void RefilterAll(const RigidBody& body);
    void AimSprings();
    static bool Joins(const JointBodies& joined, const SolverBody& body);

    // The step
    void BeginMoves();
    int CountSubsteps() const;
    void EndMoves();
    void WriteTransforms();
    void LimitSpins();
    void BrakeBalls();

    // Contacts
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void CollectSolvedTouches();
    void CollectOwnTouches();
    bool IsSeeker(const Fixtures& fixtures) const;
    void TestOwnTouch(const Fixtures& a, const Fixtures& b);
    void AddTouch(const ColliderTouch& touch);
    void CompareTouches();
    void Deliver(const ContactEvent& queued, bool toFirst);
    void Forget(const Collider& collider);
    static bool IsHeard(const Fixtures& fixtures);

    std::unique_ptr<b2World> world;
    b2Body* ground = nullptr; // holds joints to the world
    SolverBody scenery; // the ground as a carrier

    // In the order of being enabled, but for gaps filled from the end.
    std::vector<SolverBody*> solverBodies;
    std::vector<Fixtures*> colliders, settledColliders;
    std::vector<RigidBody*> bodies;
    std::vector<SolverBody*> writtenBodies; // kept for its memory

    // Around what moves freely or hears of contacts: as far as it may come upon something in the coming step.
    struct MeetingPlace
    {
        int32_t layer;
        b2Vec2 centre;
        float radius;
    };
    std::vector<MeetingPlace> meetingPlaces;
    std::vector<const Fixtures*> seekers; // who may have come upon something in this step

    std::vector<HingeJoint*> hinges;
    std::vector<SpringJoint*> springs;
    bool hasMissingJoints = false;
    uint32_t stepNumber = 1, searchNumber = 0;
    bool haveShapesChanged = false; // since the last refresh: masses may be others

    std::vector<ColliderTouch> touches, previousTouches; // sorted by Key
    std::vector<ContactEvent> events;
};
