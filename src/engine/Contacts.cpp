#include "engine/Clock.h"
#include "engine/PhysicsWorld.h"

#include <algorithm>
#include <limits>

// Metres. Shapes that are closer together count as touching.
constexpr float touchDistance = 0.0075f;

static bool IsEarlier(const ColliderTouch& a, const ColliderTouch& b)
{
    return a.Key() != b.Key() ? a.Key() < b.Key() : a.order < b.order;
}

// The solver finds contacts between solid shapes if it moves at least one of them. Contacts with triggers, and between
// shapes that only code moves, are found here: after the step, the whole way that they moved is checked.

bool PhysicsWorld::MayTouch(const Fixtures& a, const Fixtures& b)
{
    if ((a.rigidBody && a.rigidBody == b.rigidBody) || !Layer::Meet(a.layer, b.layer))
        return false;
    if (!a.collider->isSolid || !b.collider->isSolid)
        return false;
    const auto lists = [](const auto& list, const auto* item) {
        return std::find(list.begin(), list.end(), item) != list.end();
    };
    if (a.rigidBody && b.rigidBody && lists(a.rigidBody->state->passes, b.rigidBody))
        return false;
    return !lists(a.collider->ignored, b.collider);
}

bool PhysicsWorld::AreSolved(const Fixtures& a, const Fixtures& b)
{
    const auto isSolved = [](const Fixtures& fixtures) { return !fixtures.carrier->isMovedByCode; };
    return !a.collider->isTrigger && !b.collider->isTrigger && (isSolved(a) || isSolved(b));
}

bool PhysicsWorld::ShouldCollide(b2Fixture* a, b2Fixture* b)
{
    const Fixtures &first = Of(a), &second = Of(b);
    return AreSolved(first, second) && MayTouch(first, second);
}

bool PhysicsWorld::IsHeard(const Fixtures& fixtures)
{
    return fixtures.collider->Owner()->hearsContacts ||
           (fixtures.rigidBody && fixtures.rigidBody->Owner()->hearsContacts);
}

void PhysicsWorld::AddTouch(const ColliderTouch& touch)
{
    touches.push_back(touch);
    ColliderTouch& added = touches.back();
    added.order = static_cast<uint32_t>(touches.size());
    if (added.second.collider->CreationNumber() < added.first.collider->CreationNumber())
        std::swap(added.first, added.second);
}

// ---- Contacts that the solver finds ----

static ColliderTouch::Side SideOf(const b2Fixture* fixture, b2Vec2 point)
{
    const b2Body* body = fixture->GetBody();
    return {PhysicsWorld::Of(fixture).collider, body->GetLinearVelocity(),
            body->GetLinearVelocityFromWorldPoint(point)};
}

static ColliderTouch TouchOf(b2Contact& contact)
{
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    ColliderTouch touch{};
    touch.pointCount = contact.GetManifold()->pointCount;
    std::copy_n(manifold.points, touch.pointCount, touch.points.begin());
    if (touch.pointCount == 2 && manifold.separations[1] < manifold.separations[0])
        std::swap(touch.points[0], touch.points[1]);
    touch.first = SideOf(contact.GetFixtureA(), touch.points[0]);
    touch.second = SideOf(contact.GetFixtureB(), touch.points[0]);
    return touch;
}

// Called before the solver resolves the impact, so the velocities are still the old ones.
void PhysicsWorld::BeginContact(b2Contact* contact)
{
    const Fixtures &a = Of(contact->GetFixtureA()), &b = Of(contact->GetFixtureB());
    if (IsHeard(a) || IsHeard(b))
        AddTouch(TouchOf(*contact));
}

void PhysicsWorld::CollectSolvedTouches()
{
    for (const RigidBody* body : bodies)
        body->state->doesBallTouch = false;
    for (b2Contact* contact = world->GetContactList(); contact; contact = contact->GetNext())
    {
        if (!contact->IsTouching())
            continue;
        for (const b2Fixture* fixture : {contact->GetFixtureA(), contact->GetFixtureB()})
            if (const RigidBody* body = Of(fixture).rigidBody; body && fixture->GetType() == b2Shape::e_circle)
                body->state->doesBallTouch = true;

        if (!IsHeard(Of(contact->GetFixtureA())) && !IsHeard(Of(contact->GetFixtureB())))
            continue;
        ColliderTouch touch = TouchOf(*contact);
        touch.isTouching = true;
        AddTouch(touch);
    }
}

// ---- Contacts that are found here ----

static b2DistanceOutput DistanceAt(const b2DistanceProxy& a, const b2Sweep& sweepA, const b2DistanceProxy& b,
                                   const b2Sweep& sweepB, float time)
{
    b2DistanceInput input{a, b, {}, {}, true};
    sweepA.GetTransform(&input.transformA, time);
    sweepB.GetTransform(&input.transformB, time);
    b2SimplexCache cache{};
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    return output;
}

// The box that a collider swept during the step.
static b2AABB SweptBox(const PhysicsWorld::Fixtures& fixtures)
{
    const b2Sweep sweep = fixtures.carrier->Sweep();
    b2AABB whole{{b2_maxFloat, b2_maxFloat}, {-b2_maxFloat, -b2_maxFloat}};
    for (const float time : {0.0f, 1.0f})
    {
        b2Transform place;
        sweep.GetTransform(&place, time);
        for (const b2Fixture* piece : fixtures.pieces)
        {
            b2AABB box;
            piece->GetShape()->ComputeAABB(&box, place, 0);
            whole.Combine(box);
        }
    }
    return whole;
}

void PhysicsWorld::CollectOwnTouches()
{
    // The solver's boxes surround the bodies where they are after the step. To find bodies that only passed by, the
    // search area is enlarged by the longest way of any body in this step.
    float reach = 0;
    for (const SolverBody* moved : solverBodies)
        reach = std::max(reach, (moved->body->GetWorldCenter() - moved->startCentre).LengthSquared());
    reach = std::sqrt(reach) + touchDistance;

    seekers.clear();
    for (const Fixtures* fixtures : colliders)
        if (IsSeeker(*fixtures))
            seekers.push_back(fixtures);
    const auto isSought = [this](const Fixtures& fixtures) {
        return std::any_of(seekers.begin(), seekers.end(),
                           [&](const Fixtures* seeker) { return Layer::Meet(seeker->layer, fixtures.layer); });
    };

    // Few colliders have components that listen for contacts, so the search starts from those.
    for (Fixtures* listener : colliders)
    {
        if (listener->pieces.empty() || !listener->collider->isSolid || !IsHeard(*listener))
            continue;
        const bool isSeeker = IsSeeker(*listener);
        if (!isSeeker && !isSought(*listener))
            continue;
        b2AABB box = SweptBox(*listener);
        box.lowerBound -= b2Vec2(reach, reach);
        box.upperBound += b2Vec2(reach, reach);
        const uint32_t search = ++searchNumber;
        ForEachIn(box, [&](b2Fixture* piece) {
            Fixtures& found = Of(piece);
            const bool isDone = found.lastSearch == search || (IsHeard(found) && found.index <= listener->index);
            found.lastSearch = search;
            if (!isDone && (isSeeker || IsSeeker(found)))
                TestOwnTouch(*listener, found);
            return true;
        });
    }

    // The search skips pairs that touched before and haven't moved since. They are tested here.
    for (const ColliderTouch& touch : previousTouches)
    {
        Fixtures &first = *touch.first.collider->fixtures, &second = *touch.second.collider->fixtures;
        if (!IsSeeker(first) && !IsSeeker(second))
            TestOwnTouch(first, second);
    }
    ++stepNumber;
}

// Whether the collider may cause a new contact that the solver doesn't find.
bool PhysicsWorld::IsSeeker(const Fixtures& fixtures) const
{
    const bool hasMoved = fixtures.carrier->isMovedByCode && fixtures.carrier->hasMoved;
    return (fixtures.collider->isTrigger || hasMoved || fixtures.freshStep == stepNumber) && !fixtures.pieces.empty() &&
           fixtures.collider->isSolid;
}

void PhysicsWorld::TestOwnTouch(const Fixtures& a, const Fixtures& b)
{
    if (b.collider->CreationNumber() < a.collider->CreationNumber())
        return TestOwnTouch(b, a);
    if ((!a.rigidBody && !b.rigidBody) || AreSolved(a, b) || !MayTouch(a, b) || (!IsHeard(a) && !IsHeard(b)))
        return;

    ColliderTouch touch{.first = {a.collider}, .second = {b.collider}};
    touch.isTrigger = a.collider->isTrigger || b.collider->isTrigger;
    const auto before = std::lower_bound(previousTouches.begin(), previousTouches.end(), touch, IsEarlier);
    const bool touchedBefore = before != previousTouches.end() && before->Key() == touch.Key();
    const b2Sweep sweepA = a.carrier->Sweep(), sweepB = b.carrier->Sweep();

    float first = 2; // the share of the step after which they met; above 1: never
    for (const b2Fixture* pieceA : a.pieces)
        for (const b2Fixture* pieceB : b.pieces)
        {
            const b2DistanceProxy shapeA = ExactShape(*pieceA->GetShape()), shapeB = ExactShape(*pieceB->GetShape());
            const bool touchesAtEnd = DistanceAt(shapeA, sweepA, shapeB, sweepB, 1).distance <= touchDistance;
            touch.isTouching |= touchesAtEnd;
            float time = touchesAtEnd ? 1.0f : 2.0f;
            if (!touchedBefore)
                time = std::min(time, TimeOfTouch(shapeA, sweepA, shapeB, sweepB));
            if (time >= first)
                continue;
            first = time;
            const b2DistanceOutput closest = DistanceAt(shapeA, sweepA, shapeB, sweepB, time);
            touch.pointCount = 1;
            touch.points[0] = 0.5f * (closest.pointA + closest.pointB);
        }
    if (first > 1)
        return;

    for (ColliderTouch::Side* side : {&touch.first, &touch.second})
    {
        const b2Sweep& sweep = side == &touch.first ? sweepA : sweepB;
        const float spin = (sweep.a - sweep.a0) / Clock::fixedStep;
        side->velocity = 1 / Clock::fixedStep * (sweep.c - sweep.c0);
        side->pointVelocity = side->velocity + b2Cross(spin, touch.points[0] - sweep.c);
    }
    AddTouch(touch);
}

// ---- What has changed since the last step ----

void PhysicsWorld::CompareTouches()
{
    // Two colliders may touch with several pieces, or several times in one step. Only the first touch is kept, since it
    // describes the impact.
    std::sort(touches.begin(), touches.end(), IsEarlier);
    size_t count = 0;
    for (const ColliderTouch& touch : touches)
    {
        if (count > 0 && touches[count - 1].Key() == touch.Key())
            touches[count - 1].isTouching |= touch.isTouching;
        else
            touches[count++] = touch;
    }
    touches.resize(count);

    auto before = previousTouches.begin();
    const auto endOlderThan = [&](uint64_t key) {
        for (; before != previousTouches.end() && before->Key() < key; ++before)
            events.push_back({ContactEvent::Exit, *before});
    };
    for (const ColliderTouch& touch : touches)
    {
        endOlderThan(touch.Key());
        const bool touchedBefore = before != previousTouches.end() && before->Key() == touch.Key();
        before += touchedBefore;
        if (!touchedBefore)
            events.push_back({ContactEvent::Enter, touch});
        else if (touch.isTouching)
            events.push_back({ContactEvent::Stay, touch});
        if (!touch.isTouching)
            events.push_back({ContactEvent::Exit, touch});
    }
    endOlderThan(std::numeric_limits<uint64_t>::max());
    std::erase_if(touches, [](const ColliderTouch& touch) { return !touch.isTouching; });
}

// ---- Calling the components ----

void PhysicsWorld::DeliverContacts()
{
    // Handlers may disable or destroy the colliders. Forget() then clears the events that contain them.
    for (size_t i = 0; i < events.size(); ++i)
    {
        Deliver(events[i], true);
        Deliver(events[i], false);
    }
    events.clear();
}

void PhysicsWorld::Deliver(const ContactEvent& queued, bool toFirst)
{
    const ContactEvent event = queued; // a copy, since a handler may cause the queued one to be cleared
    const ColliderTouch& touch = event.touch;
    const ColliderTouch::Side &own = toFirst ? touch.first : touch.second,
                              &other = toFirst ? touch.second : touch.first;
    const auto isPresent = [](const Collider* collider) { return collider && collider->fixtures && collider->isSolid; };
    if (!isPresent(own.collider) || !isPresent(other.collider))
        return;

    std::vector<Ref<Component>> listeners;
    const auto addListeners = [&listeners](const SceneObject* object) {
        for (Component* component = object->firstComponent; component; component = component->next)
            if (component->type->Overrides(ComponentType::Contact))
                listeners.emplace_back(component);
    };
    const SceneObject* object = own.collider->Owner();
    addListeners(object);
    if (const RigidBody* body = own.collider->fixtures->rigidBody; body && body->Owner() != object)
        addListeners(body->Owner());
    if (listeners.empty())
        return;

    Collision collision{own.collider, other.collider, other.collider->fixtures->rigidBody, {}, {}, {}};
    for (int i = 0; i < touch.pointCount; ++i)
        collision.points.push_back(FromSolver(touch.points[i]));
    collision.relativeVelocity = FromSolver(other.pointVelocity - own.pointVelocity);
    collision.ownVelocity = FromSolver(own.velocity);

    for (const Ref<Component>& listener : listeners)
    {
        if (!listener || !listener->IsActiveAndEnabled() || !isPresent(own.collider) || !isPresent(other.collider))
            continue;
        switch (event.kind)
        {
        case ContactEvent::Enter:
            touch.isTrigger ? listener->OnTriggerEnter(other.collider) : listener->OnCollisionEnter(collision);
            break;
        case ContactEvent::Stay:
            touch.isTrigger ? listener->OnTriggerStay(other.collider) : listener->OnCollisionStay(collision);
            break;
        case ContactEvent::Exit:
            touch.isTrigger ? listener->OnTriggerExit(other.collider) : listener->OnCollisionExit(collision);
            break;
        }
    }
}

void PhysicsWorld::Forget(const Collider& collider)
{
    const auto isIn = [&collider](const ColliderTouch& touch) {
        return touch.first.collider == &collider || touch.second.collider == &collider;
    };
    std::erase_if(touches, isIn);
    for (ContactEvent& event : events)
        if (isIn(event.touch))
            event.touch.first.collider = event.touch.second.collider = nullptr;
}
