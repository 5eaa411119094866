#pragma once

#include "engine/Component.h"
#include "engine/Layers.h"
#include "engine/Maths.h"

#include <optional>
#include <vector>

class Collider;
class RigidBody;

// Rigid bodies in the picture's plane, in units and seconds. Bodies move in x and y and turn about z; their colliders
// may hang anywhere below, also mirrored by a half turn about y. Writes to a transform, its parents included, reach the
// bodies below before the next step; bodies write their transforms after it.

ENUM(ForceMode, Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5)

// Bits of RigidBody::Constraints.
namespace Freeze
{
constexpr int32_t PositionX = 2, PositionY = 4, PositionZ = 8, RotationX = 16, RotationY = 32, RotationZ = 64;
constexpr int32_t Position = 14, Rotation = 112, All = 126;
} // namespace Freeze

struct Collision
{
    Collider* collider; // one's own
    Collider* otherCollider;
    RigidBody* otherBody; // none for scenery
    std::vector<Vector3> points; // the first is the deepest
    Vector3 relativeVelocity; // of the other seen from one's own, before the impact
    Vector3 ownVelocity; // before the impact: by now the solver has turned the body round
};

// A shape. It belongs to the nearest RigidBody on its object or above, and stands still without one. The fields are
// template values; after creation use the setters.
class Collider : public Component
{
public:
    ~Collider() override;
    void OnEnable() override;
    void OnDisable() override;

    RigidBody* Body() const;

    // Not the component's own flag: the collider stays in place and bounds keep working, but it touches nothing.
    bool IsSolid() const { return isSolid; }
    void SetSolid(bool value);
    bool IsTrigger() const { return isTrigger; }
    void SetTrigger(bool value);
    float Bounciness() const { return bounciness; }
    void SetBounciness(float value);
    float Friction() const { return friction; }
    void SetFriction(float value);

    // From the transform and the shape, so they hold while the collider is off or its object inactive.
    Bounds GetBounds() const;
    Vector3 ClosestPointOnBounds(Vector3 point) const { return GetBounds().ClosestPoint(point); }
    // Of the shape itself.
    bool Contains(Vector3 point) const;
    std::optional<Vector3> Raycast(Vector3 from, Vector3 direction, float maxDistance = 1e6f) const;

    // The outline in the collider's own space, counter-clockwise; a ball is a centre and a radius.
    struct Shape
    {
        std::vector<Vector2> points; // one point: a ball; two: a capsule
        float radius = 0;
    };
    virtual Shape GetShape() const = 0;

protected:
    void ShapeChanged(); // after a change of what GetShape tells

    bool isSolid = true;
    bool isTrigger = false;
    float bounciness = 0;
    float friction = 0.4f;

private:
    friend class PhysicsWorld;
    friend class Physics;
    struct Fixtures;
    Fixtures* fixtures = nullptr; // the solver's side, while enabled
    std::vector<Collider*> ignored; // each knows the other

    REFLECT_IN_SOURCE(Collider)
};

class BoxCollider : public Collider
{
public:
    Shape GetShape() const override;
    Vector3 Centre() const { return centre; }
    Vector3 Size() const { return size; }
    void SetBox(Vector3 newCentre, Vector3 newSize);

private:
    Vector3 centre, size{1, 1, 1}; // z counts for touches in menus only
    REFLECT_IN_SOURCE(BoxCollider)
};

class SphereCollider : public Collider
{
public:
    Shape GetShape() const override;
    Vector3 Centre() const { return centre; }
    float Radius() const { return radius; }
    void SetSphere(Vector3 newCentre, float newRadius);

private:
    Vector3 centre;
    float radius = 0.5f;
    REFLECT_IN_SOURCE(SphereCollider)
};

class CapsuleCollider : public Collider
{
public:
    Shape GetShape() const override;
    // Height from end to end, along x or y.
    void SetCapsule(Vector3 newCentre, float newRadius, float newHeight, bool isAlongX);
    float Radius() const { return radius; }

private:
    Vector3 centre;
    float radius = 0.5f, height = 1;
    bool isAlongX = false;
    REFLECT(CapsuleCollider, centre, radius, height, isAlongX)
};

// A convex outline; of other points their convex hull.
class ConvexCollider : public Collider
{
public:
    Shape GetShape() const override;
    const std::vector<Vector2>& Points() const { return points; }
    void SetPoints(std::vector<Vector2> newPoints);

private:
    std::vector<Vector2> points;
    REFLECT_IN_SOURCE(ConvexCollider)
};

class RigidBody : public Component
{
public:
    ~RigidBody() override;
    void OnEnable() override;
    void OnDisable() override;

    Vector3 Velocity() const;
    void SetVelocity(Vector3 velocity); // units/s
    Vector3 AngularVelocity() const; // radians/s; only z turns
    void SetAngularVelocity(Vector3 velocity);
    float MaxAngularVelocity() const { return maxAngularVelocity; }
    void SetMaxAngularVelocity(float value);
    float AngularDrag() const { return angularDrag; }
    void SetAngularDrag(float value);
    float Mass() const { return mass; }
    void SetMass(float value);
    Vector3 WorldCentreOfMass() const;

    bool IsKinematic() const { return isKinematic; } // moved by code; still meets whatever its layer meets
    void SetKinematic(bool value);
    bool UseGravity() const { return useGravity; }
    void SetUseGravity(bool value);
    int32_t Constraints() const { return constraints; }
    void SetConstraints(int32_t bits);

    void AddForce(Vector3 force, ForceMode mode = ForceMode::Force); // forces last one step
    void AddRelativeForce(Vector3 force, ForceMode mode = ForceMode::Force);
    void AddTorque(Vector3 torque, ForceMode mode = ForceMode::Force);

    bool IsSleeping() const;
    void Sleep(); // with speed 0
    void WakeUp();

    // The whole body moved straight on: what it would meet first. What it overlaps at the start doesn't count.
    std::optional<float> SweepDistance(Vector3 direction, float maxDistance) const;

    std::vector<Collider*> Colliders() const; // in hierarchy order

private:
    friend class PhysicsWorld;
    struct State;
    State* state = nullptr; // the solver's side, from the first need

    State& GetState() const;
    bool IsMovedByCode() const;
    void SettingsChanged();

    float mass = 1;
    float angularDrag = 0.05f;
    float drag = 0;
    float maxAngularVelocity = 314;
    bool isKinematic = false;
    bool useGravity = true;
    int32_t constraints = 0;
    REFLECT_IN_SOURCE(RigidBody)
};

// Joins the body on its own object to another, or to the world. Angles are relative to the pose at creation.
class HingeJoint : public Component
{
public:
    ~HingeJoint() override;
    void OnEnable() override;
    void OnDisable() override;

    RigidBody* ConnectedBody() const { return connectedBody; }
    // The anchors are points in either body's own space; without them the body's own origin. No body means the world,
    // but a joint whose body is destroyed holds nothing any more.
    void Connect(RigidBody* body);
    void Connect(RigidBody* body, Vector3 ownAnchor, Vector3 anchorInOther);
    void SetLimits(float minDegrees, float maxDegrees);
    void SetUseLimits(bool value);
    void SetEnableCollision(bool value); // whether the joined bodies may touch
    void SetFriction(float torquePerMass); // in metres; 0.2 lets a ragdoll come to rest
    float Angle() const; // degrees from the pose at creation
    float Gap() const; // units between the two anchors: the solver lets them come apart under stress

private:
    friend class PhysicsWorld;
    struct State;
    State* state = nullptr; // the solver's side

    void ApplySettings();

    Ref<RigidBody> connectedBody;
    bool isToWorld = false;
    Vector3 anchor, connectedAnchor;
    float minAngle = 0, maxAngle = 0, friction = 0.2f;
    bool useLimits = false, enableCollision = false;
    REFLECT_IN_SOURCE(HingeJoint)
};

// Pulls the body on its own object and another together, one of which code moves: a kinematic anchor.
class SpringJoint : public Component
{
public:
    ~SpringJoint() override;
    void OnEnable() override;
    void OnDisable() override;

    RigidBody* ConnectedBody() const { return connectedBody; }
    void Connect(RigidBody* body, Vector3 ownAnchor, Vector3 anchorInOther);
    void SetSpring(float newSpring, float newDamper = -1); // below 0: 0.05 x spring
    void SetEnableCollision(bool value);

private:
    friend class PhysicsWorld;
    struct State;
    State* state = nullptr; // the solver's side

    void ApplySettings();

    Ref<RigidBody> connectedBody;
    Vector3 anchor, connectedAnchor;
    float spring = 10, damper = -1;
    bool enableCollision = false;
    REFLECT(SpringJoint, connectedBody, anchor, connectedAnchor, spring, damper, enableCollision)
};

struct PhysicsHit
{
    Collider* collider;
    Vector3 point;
    Vector3 normal;
    float distance;
};

struct PhysicsQuery
{
    uint32_t layers = Layer::All; // see Layer::MaskOf
    bool hitsTriggers = false;
    RigidBody* ignored = nullptr; // this body's own colliders
};

class Physics
{
public:
    static constexpr Vector3 gravity{0, -981, 0};

    static void Step(); // one fixed step; contacts wait in a queue
    static void DeliverContacts(); // to the callbacks of Component
    static void Reset(); // an empty world

    // Until ended or until either is destroyed.
    static void IgnoreCollision(Collider* a, Collider* b, bool isIgnored = true);

    // The nearest hit. Shapes that overlap the start are passed over.
    static std::optional<PhysicsHit> Raycast(Vector3 from, Vector3 direction, float maxDistance,
                                             const PhysicsQuery& query = {});
    static std::optional<PhysicsHit> BoxCast(Vector3 centre, Vector3 halfSize, float degrees, Vector3 direction,
                                             float maxDistance, const PhysicsQuery& query = {});
    static std::optional<PhysicsHit> SphereCast(Vector3 centre, float radius, Vector3 direction, float maxDistance,
                                                const PhysicsQuery& query = {});
    static std::vector<Collider*> OverlapSphere(Vector3 centre, float radius, const PhysicsQuery& query = {});

    static size_t BodyCount();
};
