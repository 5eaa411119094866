#include "engine/PhysicsWorld.h"

#include <algorithm>

namespace
{
using Fixtures = PhysicsWorld::Fixtures;

constexpr float farthest = 1e5f;       // units; longer casts end here, since the search needs a finite box
constexpr float castAccuracy = 0.001f; // used in metres and as a share of the way

b2Sweep Straight(b2Vec2 from, b2Vec2 way, float angle)
{
    b2Sweep sweep;
    sweep.localCenter = {0, 0};
    sweep.c0 = from;
    sweep.c = from + way;
    sweep.a0 = sweep.a = angle;
    sweep.alpha0 = 0;
    return sweep;
}

b2Sweep Still(const b2Body& body) { return Straight(body.GetPosition(), {0, 0}, body.GetAngle()); }

b2AABB BoxAround(const b2Shape& shape, b2Vec2 from, b2Vec2 way, float angle)
{
    b2AABB whole, end;
    shape.ComputeAABB(&whole, {from, b2Rot(angle)}, 0);
    shape.ComputeAABB(&end, {from + way, b2Rot(angle)}, 0);
    whole.Combine(end);
    return whole;
}

bool IsWanted(const Fixtures& fixtures, const PhysicsQuery& query)
{
    const Collider& collider = *fixtures.collider;
    return collider.IsSolid() && (query.hitsTriggers || !collider.IsTrigger()) &&
           (query.layers & Layer::MaskOf(fixtures.layer)) && (!query.ignored || fixtures.rigidBody != query.ignored);
}

// In the order of creation, so that results don't depend on the solver's internal order.
template <class Filter>
std::vector<const Fixtures*> CollidersIn(const b2AABB& box, Filter isWanted)
{
    std::vector<const Fixtures*> found;
    PhysicsWorld::Get().ForEachIn(box, [&](const b2Fixture* piece) {
        if (const Fixtures& fixtures = PhysicsWorld::Of(piece); isWanted(fixtures))
            found.push_back(&fixtures);
        return true;
    });
    std::sort(found.begin(), found.end(), [](const Fixtures* a, const Fixtures* b) {
        return a->collider->CreationNumber() < b->collider->CreationNumber();
    });
    found.erase(std::unique(found.begin(), found.end()), found.end());
    return found;
}

// Finds the first collider that a shape touches while it moves straight on. Colliders that it overlaps at the start, or
// only slides along, are ignored.
class Cast
{
public:
    Cast(const b2Shape& shape, b2Vec2 from, float angle, b2Vec2 way)
        : shape(ExactShape(shape)), sweep(Straight(from, way, angle)), way(way)
    {
    }

    void TestAgainst(const Fixtures& fixtures)
    {
        Touch first;
        for (const b2Fixture* piece : fixtures.pieces)
        {
            const std::optional<Touch> touch = TouchOf(*piece);
            if (!touch)
                return;
            if (touch->share < first.share)
                first = *touch;
        }
        if (first.share < nearest.share)
        {
            nearest = first;
            hit = &fixtures;
        }
    }

    std::optional<PhysicsHit> Result(float maxDistance, float z) const
    {
        if (!hit)
            return std::nullopt;
        const Vector3 normal{nearest.normal.x, nearest.normal.y, 0};
        return PhysicsHit{hit->collider, FromSolver(nearest.point, z), normal, nearest.share * maxDistance};
    }

private:
    struct Touch
    {
        float share = 2; // of the way; above 1 for a miss
        b2Vec2 point{0, 0}, normal{0, 0};
    };

    std::optional<Touch> TouchOf(const b2Fixture& piece) const // none if the shape overlaps the piece at the start
    {
        const b2DistanceProxy other = ExactShape(*piece.GetShape());
        const b2Sweep still = Still(*piece.GetBody());
        Touch touch;
        touch.share = TimeOfTouch(shape, sweep, other, still);
        if (touch.share > 1)
            return Touch{};

        b2DistanceInput input{shape, other, {}, {}, false};
        sweep.GetTransform(&input.transformA, touch.share);
        still.GetTransform(&input.transformB, 0);
        b2SimplexCache cache{};
        b2DistanceOutput closest;
        b2Distance(&closest, &cache, &input);
        touch.normal = closest.pointA - closest.pointB;
        const float gap = touch.normal.Normalize() - shape.m_radius - other.m_radius;
        touch.point = closest.pointB + other.m_radius * touch.normal;
        if (touch.share > 0)
            return touch;
        if (gap < -castAccuracy || closest.distance == 0)
            return std::nullopt;
        return b2Dot(touch.normal, way) < -castAccuracy * way.Length() ? touch : Touch{};
    }

    b2DistanceProxy shape;
    b2Sweep sweep;
    b2Vec2 way;
    Touch nearest;
    const Fixtures* hit = nullptr;
};

b2Vec2 WayOf(Vector3 direction, float distance) { return distance * ToSolver(Vector3(direction.XY()).Normalized()); }

std::optional<PhysicsHit> CastShape(const b2Shape& shape, Vector3 from, float angle, Vector3 direction,
                                    float maxDistance, const PhysicsQuery& query)
{
    PhysicsWorld::Get().Refresh(query.layers);
    const float distance = std::clamp(maxDistance, 0.0f, farthest);
    const b2Vec2 way = WayOf(direction, distance);
    Cast cast(shape, ToSolver(from), angle, way);
    const b2AABB box = BoxAround(shape, ToSolver(from), way, angle);
    for (const Fixtures* fixtures : CollidersIn(box, [&](const Fixtures& found) { return IsWanted(found, query); }))
        cast.TestAgainst(*fixtures);
    return cast.Result(distance, from.z);
}
} // namespace

b2DistanceProxy ExactShape(const b2Shape& shape)
{
    b2DistanceProxy proxy;
    proxy.Set(&shape, 0);
    if (shape.GetType() == b2Shape::e_polygon)
        proxy.m_radius = 0;
    return proxy;
}

float TimeOfTouch(const b2DistanceProxy& a, const b2Sweep& sweepA, const b2DistanceProxy& b, const b2Sweep& sweepB)
{
    b2TOIInput input{a, b, sweepA, sweepB, 1};
    if (a.m_radius + b.m_radius > 0)
        input.proxyA.m_radius += 3 * b2_linearSlop; // b2TimeOfImpact lets round shapes sink in this far
    b2TOIOutput output;
    b2TimeOfImpact(&output, &input);
    const bool isTouch = output.state == b2TOIOutput::e_touching || output.state == b2TOIOutput::e_overlapped;
    return isTouch ? output.t : 2;
}

std::optional<float> RigidBody::SweepDistance(Vector3 direction, float maxDistance) const
{
    if (!state || !state->body)
        return std::nullopt;
    PhysicsWorld& world = PhysicsWorld::Get();
    world.Refresh();
    const float distance = std::clamp(maxDistance, 0.0f, farthest);
    const b2Vec2 way = WayOf(direction, distance);

    std::optional<float> nearest;
    for (const Collider* collider : Colliders())
    {
        const Fixtures* own = PhysicsWorld::FixturesOf(*collider);
        if (!own || collider->IsTrigger())
            continue;
        for (const b2Fixture* piece : own->pieces)
        {
            const b2Body& body = *piece->GetBody();
            Cast cast(*piece->GetShape(), body.GetPosition(), body.GetAngle(), way);
            const b2AABB box = BoxAround(*piece->GetShape(), body.GetPosition(), way, body.GetAngle());
            const auto isMet = [&](const Fixtures& other) {
                return !other.collider->IsTrigger() && PhysicsWorld::MayTouch(*own, other);
            };
            for (const Fixtures* other : CollidersIn(box, isMet))
                cast.TestAgainst(*other);
            if (const auto hit = cast.Result(distance, 0); hit && (!nearest || hit->distance < *nearest))
                nearest = hit->distance;
        }
    }
    return nearest;
}

std::optional<PhysicsHit> Physics::Raycast(Vector3 from, Vector3 direction, float maxDistance,
                                           const PhysicsQuery& query)
{
    PhysicsWorld::Get().Refresh(query.layers);
    const float distance = std::clamp(maxDistance, 0.0f, farthest);
    const b2Vec2 start = ToSolver(from), way = WayOf(direction, distance);
    const b2RayCastInput ray{start, start + way, 1};
    const b2AABB box{b2Min(ray.p1, ray.p2), b2Max(ray.p1, ray.p2)};

    std::optional<PhysicsHit> nearest;
    for (const Fixtures* fixtures : CollidersIn(box, [&](const Fixtures& found) { return IsWanted(found, query); }))
    {
        const auto isAround = [start](const b2Fixture* piece) { return piece->TestPoint(start); };
        if (std::any_of(fixtures->pieces.begin(), fixtures->pieces.end(), isAround))
            continue;
        for (const b2Fixture* piece : fixtures->pieces)
        {
            b2RayCastOutput hit;
            if (!piece->RayCast(&hit, ray, 0) || (nearest && hit.fraction * distance >= nearest->distance))
                continue;
            const Vector3 point = FromSolver(start + hit.fraction * way, from.z);
            nearest = PhysicsHit{fixtures->collider, point, {hit.normal.x, hit.normal.y, 0}, hit.fraction * distance};
        }
    }
    return nearest;
}

std::optional<PhysicsHit> Physics::BoxCast(Vector3 centre, Vector3 halfSize, float degrees, Vector3 direction,
                                           float maxDistance, const PhysicsQuery& query)
{
    b2PolygonShape box;
    constexpr float least = 0.5f; // units; the solver can't use a box without area
    box.SetAsBox(std::max(halfSize.x, least) * metresPerUnit, std::max(halfSize.y, least) * metresPerUnit);
    return CastShape(box, centre, degrees * radiansPerDegree, direction, maxDistance, query);
}

std::optional<PhysicsHit> Physics::SphereCast(Vector3 centre, float radius, Vector3 direction, float maxDistance,
                                              const PhysicsQuery& query)
{
    b2CircleShape ball;
    ball.m_radius = radius * metresPerUnit;
    return CastShape(ball, centre, 0, direction, maxDistance, query);
}

std::vector<Collider*> Physics::OverlapSphere(Vector3 centre, float radius, const PhysicsQuery& query)
{
    PhysicsWorld::Get().Refresh(query.layers);
    b2CircleShape ball;
    ball.m_p = ToSolver(centre);
    ball.m_radius = radius * metresPerUnit;
    b2Transform still;
    still.SetIdentity();
    b2AABB box;
    ball.ComputeAABB(&box, still, 0);

    std::vector<Collider*> overlapped;
    for (const Fixtures* fixtures : CollidersIn(box, [&](const Fixtures& found) { return IsWanted(found, query); }))
    {
        const auto isInside = [&](const b2Fixture* piece) {
            b2DistanceInput input{ExactShape(ball), ExactShape(*piece->GetShape()), still,
                                  piece->GetBody()->GetTransform(), true};
            b2SimplexCache cache{};
            b2DistanceOutput closest;
            b2Distance(&closest, &cache, &input);
            return closest.distance <= 0;
        };
        if (std::any_of(fixtures->pieces.begin(), fixtures->pieces.end(), isInside))
            overlapped.push_back(fixtures->collider);
    }
    return overlapped;
}

// ---- The rest of Physics ----

void Physics::Step() { PhysicsWorld::Get().Step(); }
void Physics::DeliverContacts() { PhysicsWorld::Get().DeliverContacts(); }
void Physics::Reset() { PhysicsWorld::Get().Reset(); }
size_t Physics::BodyCount() { return PhysicsWorld::Get().Bodies().size(); }

void Physics::IgnoreCollision(Collider* a, Collider* b, bool isIgnored)
{
    if (!a || !b || a == b)
        return;
    const bool wasIgnored = std::find(a->ignored.begin(), a->ignored.end(), b) != a->ignored.end();
    if (wasIgnored == isIgnored)
        return;
    if (isIgnored)
    {
        a->ignored.push_back(b);
        b->ignored.push_back(a);
    }
    else
    {
        std::erase(a->ignored, b);
        std::erase(b->ignored, a);
    }
    PhysicsWorld::Get().Refilter(*a);
}
