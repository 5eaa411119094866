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

// The implementation of Physics.h on top of the solver library, which works in metres. One metre is 100 units, so that
// sizes and speeds are in the range in which the solver is accurate.

constexpr float metresPerUnit = 0.01f;
constexpr float unitsPerMetre = 100;

inline b2Vec2 ToSolver(Vector3 v) { return {v.x * metresPerUnit, v.y * metresPerUnit}; }
inline Vector3 FromSolver(b2Vec2 v, float z = 0) { return {v.x * unitsPerMetre, v.y * unitsPerMetre, z}; }

// A 2D transform, for example from a collider's own space into the frame of its body; in units.
struct FlatMap
{
    Vector2 right{1, 0}, up{0, 1}, origin;

    Vector2 Point(Vector2 p) const { return right * p.x + up * p.y + origin; }
    bool IsCloseTo(const FlatMap& other) const; // with a tolerance, so that tiny changes don't rebuild shapes
};

// The solver's shapes for one collider: convex pieces of at most 8 corners, and balls.
struct SolverShapes
{
    std::vector<b2PolygonShape> polygons;
    std::vector<b2CircleShape> balls;

    // Empty if the shape is too small for the solver.
    static SolverShapes Of(const Collider& collider, const FlatMap& place);
    // Uses the collider's place in the world as `place`.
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

// One of the solver's bodies and the transform that it belongs to.
struct SolverBody
{
    b2Body* body = nullptr;
    Transform* transform = nullptr;
    size_t index = 0; // in PhysicsWorld::solverBodies

    Matrix seen;     // the transform's World() when physics last read or wrote it
    Quaternion base; // the transform's rotation without its turn about z; mirrored bodies have a half turn about y here
    float z = 0;

    uint32_t reshapeCount = 0; // changes when code turns or scales the transform

    // The transform's place, in metres and radians.
    b2Vec2 target{0, 0};
    float targetAngle = 0;

    // True: code moves the transform, and the solver's body follows during the step.
    bool isMovedByCode = false;
    bool hasMoved = false; // since the last step; false unless isMovedByCode
    // True: the next move is a jump, which pushes nothing on the way.
    bool isNew = true;

    // The place at the start of the step.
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
    bool hasMass; // false if the collider has been a trigger ever since it was enabled
    size_t index = 0; // in the world's `colliders` or `settledColliders`
    bool isSettled = false; // scenery whose shapes are built: its place isn't checked any more
    RigidBody* rigidBody = nullptr;
    SolverBody* carrier = nullptr; // the body with the shapes; null until FindCarrier runs
    std::unique_ptr<SolverBody> ownCarrier; // for a collider that follows its own transform
    std::vector<b2Fixture*> pieces;
    FlatMap place; // of the shape in the carrier's frame
    float reach = 0; // metres; no corner of the shape is farther from the carrier's place
    const Transform* parent = nullptr; // the transform's parent when FindCarrier last ran
    uint32_t seenReshapes = 0;
    int32_t layer;
    bool isShapeStale = true;

    // For the search for contacts that the solver doesn't report, see CollectOwnTouches.
    uint32_t freshStep = 0; // stepNumber at the last change of its shape or of what it may touch
    uint32_t lastSearch = 0; // the number of the last search that found it
};

struct RigidBody::State : SolverBody
{
    b2Joint* freeze = nullptr; // keeps the body from moving along frozen axes
    Vector3 storedVelocity, storedAngularVelocity; // used while the solver doesn't move the body
    std::vector<const RigidBody*> passes; // joined bodies that it may not touch
    bool isMassStale = true;
    bool hasBall = false, doesBallTouch = false;

    bool IsSolved() const { return body && !isMovedByCode; }
    float SpinInertia() const { return body->GetInertia() - body->GetMass() * body->GetLocalCenter().LengthSquared(); }
};

// The two bodies of a joint; set while the solver has the joint.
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

// Two colliders that touched during a step.
struct ColliderTouch
{
    // One of the two colliders.
    struct Side
    {
        Collider* collider;
        b2Vec2 velocity{0, 0}; // of the collider's body
        b2Vec2 pointVelocity{0, 0}; // of the body at `points[0]`
    };
    Side first, second; // in the order of creation
    bool isTrigger = false;
    bool isTouching = false; // they still touch at the end of the step
    int pointCount = 0;
    std::array<b2Vec2, b2_maxManifoldPoints> points{}; // the deepest first
    uint32_t order = 0; // place in the order in which the step's touches were found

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

// The shape without the thin skin that the solver adds around polygons.
b2DistanceProxy ExactShape(const b2Shape& shape);
// After what share of their sweeps (0 to 1) two shapes first touch; above 1 if they don't.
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

    // Tells the solver what code has changed, such as moved transforms. Every query must call this first, with the
    // layers that it searches.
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
    // The body's centre of mass, in metres.
    b2Vec2 CentreOfMass(const RigidBody& body);
    void Refilter(Collider& collider); // call it after changing what the collider may touch
    void SetUp(RigidBody& body); // call it after changing the body's settings

    // Whether two colliders may touch at all.
    static bool MayTouch(const Fixtures& a, const Fixtures& b);
    // Whether the solver pushes two touching colliders apart.
    static bool AreSolved(const Fixtures& a, const Fixtures& b);
    static Fixtures& Of(const b2Fixture* piece)
    {
        return *reinterpret_cast<Fixtures*>(const_cast<b2Fixture*>(piece)->GetUserData().pointer);
    }
    static Fixtures* FixturesOf(const Collider& collider) { return collider.fixtures; }

    template <class Visitor> // bool(b2Fixture*): returning false ends the search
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
    // Bringing the solver up to date
    void ReadTransforms(uint32_t neededLayers); // may skip colliders outside `neededLayers`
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
    b2Body* ground = nullptr; // where joints to the world are attached
    SolverBody scenery; // carries the shapes of scenery; its body is `ground`

    std::vector<SolverBody*> solverBodies;
    std::vector<Fixtures*> colliders, settledColliders;
    std::vector<RigidBody*> bodies;
    std::vector<SolverBody*> writtenBodies; // for WriteTransforms; a member only to reuse its memory

    // A circle around a collider that moves freely or listens to contacts. In the coming step it can only meet what is
    // within this circle.
    struct MeetingPlace
    {
        int32_t layer;
        b2Vec2 centre;
        float radius;
    };
    std::vector<MeetingPlace> meetingPlaces;
    std::vector<const Fixtures*> seekers; // colliders that may have new contacts that the solver doesn't report

    std::vector<HingeJoint*> hinges;
    std::vector<SpringJoint*> springs;
    bool hasMissingJoints = false;
    uint32_t stepNumber = 1, searchNumber = 0;
    bool haveShapesChanged = false; // since the last ReadTransforms

    std::vector<ColliderTouch> touches, previousTouches; // sorted by Key at the end of the step
    std::vector<ContactEvent> events;
};
