/*
 * Runs the physics engine without a window and checks where objects end up, which contacts they
 * report and what queries find. The fixture starts the frame loop before each test and stops it
 * afterwards, and simulated time passes only while Step or Run advances the loop. Tests build
 * their objects with the fixture's helpers, then either let the solver move them or set their
 * positions between steps as game code would. A Witness on an object gathers the callbacks that
 * arrive during those steps. Expected numbers follow from a fixed step of 0.02 s and a gravity of
 * 981 units per second squared, with y pointing up.
 */
#include "engine/Physics.h"

#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/SceneryCollider.h"

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <memory>

namespace
{
// Counts the contacts of one object.
class Witness : public Component
{
public:
    void OnCollisionEnter(const Collision& collision) override
    {
        ++entered;
        // Each contact overwrites the one before, so a test that needs the first of several has to
        // catch it in onEnter.
        last = collision;
        // Runs after the counters are updated and inside the engine's own callback, so the
        // function may switch off or destroy objects while contacts are still being reported.
        if (onEnter)
            onEnter(collision);
    }
    void OnCollisionStay(const Collision&) override { ++stayed; }
    void OnCollisionExit(const Collision&) override { ++left; }
    void OnTriggerEnter(Collider* other) override
    {
        ++triggersEntered;
        lastTrigger = other;
    }
    void OnTriggerExit(Collider*) override { ++triggersLeft; }

    int entered = 0, stayed = 0, left = 0, triggersEntered = 0, triggersLeft = 0;
    Collision last{};
    Collider* lastTrigger = nullptr;
    std::function<void(const Collision&)> onEnter;
};

// Construction and destruction bracket each test with a fresh frame loop, so objects a test leaves
// behind needn't be destroyed by it.
class PhysicsTest : public testing::Test
{
protected:
    PhysicsTest() { FrameLoop::Start({.hasWindow = false}); }
    ~PhysicsTest() override { FrameLoop::Stop(); }

    static void Step(int count = 1)
    {
        // Advancing by exactly one fixed step at a time lets tests change positions between two
        // physics steps.
        for (int step = 0; step < count; ++step)
            FrameLoop::Advance(Clock::fixedStep);
    }
    // Rounds instead of truncating, because the float quotient may land just below a whole number
    // and a step would be lost. Run(0.5f) makes 25 steps.
    static void Run(float seconds) { Step(static_cast<int>(std::lround(seconds / Clock::fixedStep))); }

    static SceneObject* MakeObject(Vector3 position, int32_t layer, Transform* parent = nullptr)
    {
        SceneObject* object = SceneObject::Create("Thing", parent);
        // Sets the place in the world even if there is a parent: a child made at 1000 under a
        // parent at 1000 lies at 1000, not 2000.
        object->SetPosition(position);
        object->SetLayer(layer);
        return object;
    }
    static SceneObject* MakeBox(Vector3 position, Vector3 size, int32_t layer, Transform* parent = nullptr)
    {
        SceneObject* object = MakeObject(position, layer, parent);
        object->Add<BoxCollider>()->SetBox({}, size);
        return object;
    }
    // The top is at y = 0, so an object's resting height equals the distance from its origin to
    // its lowest point. The floor reaches from x = -2000 to 2000.
    static SceneObject* MakeFloor() { return MakeBox({0, -50}, {4000, 100}, Layer::Ground); }

    // Makes a box that only follows its transform, like the colliders on a fighter's bones.
    static SceneObject* MakePart(Vector3 position, Vector3 size)
    {
        SceneObject* part = MakeBox(position, size, Layer::Character);
        part->Add<RigidBody>()->SetKinematic(true);
        return part;
    }
    static RigidBody* MakeFloating(SceneObject* object)
    {
        // Adds the body itself, so the object must not have been given one before. Without gravity
        // its velocity changes only through contacts, joints, forces or drag.
        auto* body = object->Add<RigidBody>();
        body->SetUseGravity(false);
        return body;
    }
};
} // namespace

TEST_F(PhysicsTest, ABoxFallsOntoTheFloorAndSleeps)
{
    MakeFloor();
    SceneObject* box = MakeBox({0, 300}, {40, 40}, Layer::Weapon);
    auto* body = box->Add<RigidBody>();
    auto* witness = box->Add<Witness>();

    Run(0.5f);
    // Free fall gives 300 - 122.6 = 177.4. Moving in 25 discrete steps ends a few units away from
    // that, hence the wide tolerance.
    EXPECT_NEAR(box->Position().y, 300 - 981 * 0.5f * 0.5f / 2, 10);
    Run(2);
    EXPECT_NEAR(box->Position().y, 20, 3);
    ASSERT_GE(witness->entered, 1);
    EXPECT_GT(witness->stayed, 10);
    // The contact lies on the floor's top, not at the box's centre. at() throws if a contact came
    // without points.
    EXPECT_NEAR(witness->last.points.at(0).y, 0, 8);
    // The box lands after about 0.75 s, which leaves it more than 1.5 s to settle. Sleeping must
    // also set the velocity to exactly zero, not just to something small.
    EXPECT_TRUE(body->IsSleeping());
    EXPECT_EQ(body->Velocity(), Vector3());
}

TEST_F(PhysicsTest, EveryKindOfColliderLiesOnTheFloorWithItsOwnOutline)
{
    MakeFloor();
    struct
    {
        // Height of the object's origin when it lies still. The triangle's origin is on its lower
        // edge, so its height is 0.
        float restHeight;
        std::function<void(SceneObject*)> add;
    } cases[] = {
        {20, [](SceneObject* o) { o->Add<BoxCollider>()->SetBox({}, {80, 40}); }},
        {25, [](SceneObject* o) { o->Add<SphereCollider>()->SetSphere({}, 25); }},
        {15, [](SceneObject* o) { o->Add<CapsuleCollider>()->SetCapsule({}, 15, 90, true); }},
        {0, [](SceneObject* o) { o->Add<ConvexCollider>()->SetPoints({{-30, 0}, {30, 0}, {0, 20}}); }},
        {30,
         [](SceneObject* o) { // more corners than one of the solver's shapes may have
             std::vector<Vector2> corners;
             // Twenty corners, 18 degrees apart on a circle of radius 30. Lying on an edge, the
             // centre is 30 * cos(9°) = 29.6 above the floor, which the tolerance of 3 covers.
             for (int i = 0; i < 20; ++i)
                 corners.push_back(Vector2{30, 0}.Rotated(18.0f * static_cast<float>(i)));
             o->Add<ConvexCollider>()->SetPoints(corners);
         }},
        // Thinner than the solver's shapes may be.
        {0.5f, [](SceneObject* o) { o->Add<BoxCollider>()->SetBox({}, {60, 0.1f}); }},
    };

    float x = -800;
    for (auto& [restHeight, add] : cases)
    {
        // x grows inside the call, so the first object is at -600 and each later one 200 further
        // right, clear of those already lying there.
        SceneObject* object = MakeObject({x += 200, restHeight + 30}, Layer::Weapon);
        add(object);
        object->Add<RigidBody>();
        Run(3);
        EXPECT_NEAR(object->Position().y, restHeight, 3) << "at " << x;
    }
}

TEST_F(PhysicsTest, AHalfTurnOfAParentMirrorsTheOutline)
{
    SceneObject* fighter = MakeObject({1000, 0}, Layer::Default);
    SceneObject* hand = MakeObject({1000, 0}, Layer::Weapon, fighter);
    // At x = 80 the sloping side is 8 high, so the probe at height 4 is inside the triangle.
    // Having no symmetry, the shape shows whether it was mirrored or merely moved.
    hand->Add<ConvexCollider>()->SetPoints({{0, 0}, {100, 0}, {0, 40}});
    RigidBody* body = MakeFloating(hand);

    const auto isSolidAt = [](Vector3 point) { return !Physics::OverlapSphere(point, 2).empty(); };
    EXPECT_TRUE(isSolidAt({1080, 4}));
    EXPECT_FALSE(isSolidAt({920, 4}));

    // Half a turn about y maps x to -x around the parent's place at 1000, so what was solid at
    // 1080 must now be solid at 920.
    fighter->SetEuler({0, 180, 0});
    EXPECT_TRUE(isSolidAt({920, 4}));
    EXPECT_FALSE(isSolidAt({1080, 4}));

    // The hand still turns about its centre, and its transform keeps facing left.
    const Vector3 centre = body->WorldCentreOfMass();
    // A triangle's centre of mass is the mean of its corners, 100 / 3 along x from the hand, and
    // it must be mirrored together with the outline.
    EXPECT_NEAR(centre.x, 1000 - 100 / 3.0f, 0.5f);
    body->SetAngularDrag(0);
    body->SetAngularVelocity({0, 0, std::numbers::pi_v<float> / 2});
    Run(1);
    // Turning an offset (dx, dy) a quarter counterclockwise gives (-dy, dx). The tip starts at
    // (920, 4), so its offset becomes (centre.y - 4, 920 - centre.x).
    const Vector3 tip = centre + Vector3(centre.y - 4, 920 - centre.x); // after a quarter turn
    EXPECT_NEAR((hand->ToWorld({80, 4}) - tip).Length(), 0, 1);
    EXPECT_TRUE(isSolidAt(tip));
    EXPECT_NEAR(hand->Forward().z, -1, 1e-3f);
}

TEST_F(PhysicsTest, AMirroredHingeKeepsItsLimits)
{
    SceneObject* fighter = MakeObject({}, Layer::Default);
    // This layer keeps the two boxes from pushing each other apart where they meet at the hinge,
    // so only the joint and gravity act.
    SceneObject* upper = MakeBox({}, {60, 10}, Layer::IgnoreCollisions, fighter);
    upper->Add<RigidBody>()->SetKinematic(true);
    SceneObject* lower = MakeBox({30, 0}, {4, 4}, Layer::IgnoreCollisions, fighter);
    // Puts the box to one side of the origin, so that the hinge is at the arm's end and gravity
    // has a lever to turn it.
    lower->Get<BoxCollider>()->SetBox({30, 0}, {60, 10});
    lower->Add<RigidBody>();
    auto* hinge = lower->Add<HingeJoint>();
    hinge->Connect(upper->Get<RigidBody>());
    hinge->SetLimits(-40, 10);
    hinge->SetUseLimits(true);

    Run(2); // gravity turns the hinge to its lower limit
    EXPECT_NEAR(hinge->Angle(), -40, 3);
    EXPECT_NEAR((lower->Position() - upper->ToWorld({30, 0})).Length(), 0, 1);

    fighter->SetEuler({0, 180, 0});
    Run(2);
    EXPECT_NEAR(hinge->Angle(), -40, 3);
    EXPECT_NEAR((lower->Position() - Vector3(-30, 0)).Length(), 0, 1);
    // At -40 degrees the arm's far end hangs 60 * sin(40°) = 38.6 below the hinge. Limits that had
    // swapped sides in the mirroring would stop it at 10 degrees, only 10.4 below.
    EXPECT_LT(lower->ToWorld({60, 0}).y, -30);
}

TEST_F(PhysicsTest, WhatCodeMovesMeetsWhatCodeMovesHoweverFast)
{
    // These speeds are 6, 32 and 60 units a step. At 60 the weapon can be in front of the 12 units
    // wide part in one step and behind it in the next, so comparing end positions alone would miss
    // it.
    for (const float speed : {300.0f, 1600.0f, 3000.0f})
        for (int attempt = 0; attempt < 60; ++attempt)
        {
            const float height = Random::Game.Range(-35, 35), slope = Random::Game.Range(-0.2f, 0.2f);
            SceneObject* part = MakePart({0, 0}, {12, 90});
            // Starts lower or higher by what the slope adds over 200 units, so the weapon arrives
            // at x = 0 at exactly the chosen height, within the part's half height of 45.
            SceneObject* weapon = MakeObject({-200, height - slope * 200}, Layer::Weapon);
            if (attempt % 2)
                weapon->Add<BoxCollider>()->SetBox({}, {30, 4});
            else
                weapon->Add<SphereCollider>()->SetSphere({}, 5);
            weapon->Add<RigidBody>()->SetKinematic(true);
            auto* witness = weapon->Add<Witness>();

            while (weapon->Position().x < 200)
            {
                weapon->SetPosition(weapon->Position() + Vector3(1, slope) * (speed * Clock::fixedStep));
                // The part is moved in every step as well, so neither side of the contact is at
                // rest.
                part->SetPosition(part->Position() + Vector3(0, Random::Game.Range(-1, 1)));
                Step();
            }
            // A slow weapon overlaps the part for several steps, yet that is one contact: it must
            // be entered once and left once.
            EXPECT_EQ(witness->entered, 1) << speed << " in attempt " << attempt;
            EXPECT_EQ(witness->left, 1);
            if (witness->entered)
            {
                // The weapon comes from the left, and the part's left side is at -6.
                EXPECT_NEAR(witness->last.points.at(0).x, -6, 4);
                // Nobody sets a velocity here, so the reported one has to come from how far the
                // position was moved in a step.
                EXPECT_NEAR(witness->last.ownVelocity.x, speed, speed * 0.01f);
            }
            part->Destroy();
            weapon->Destroy();
        }
}

TEST_F(PhysicsTest, ThrownThingsNeverPassThroughWhatCodeMoves)
{
    for (const float speed : {1600.0f, 3000.0f})
        for (int attempt = 0; attempt < 100; ++attempt)
        {
            SceneObject* part = MakePart({Random::Game.Range(-15, 15), 0}, {20, 90});
            SceneObject* weapon = MakeBox({-200, Random::Game.Range(-35, 35)}, {80, 8}, Layer::Weapon);
            weapon->SetEuler({0, 0, Random::Game.Range(0, 360)});
            MakeFloating(weapon)->SetVelocity({speed, 0});
            auto* witness = weapon->Add<Witness>();
            float speedAtImpact = 0;
            // Keeps the velocity of the first contact only; zero stands for none so far. Later
            // contacts would report the speed after a bounce.
            witness->onEnter = [&speedAtImpact](const Collision& collision) {
                if (speedAtImpact == 0)
                    speedAtImpact = collision.ownVelocity.x;
            };
            // Twelve steps take even the slower weapon 384 units, from -200 to well beyond the
            // part if nothing stopped it.
            for (int step = 0; step < 12; ++step)
            {
                part->SetPosition(part->Position() + Vector3(0, 1));
                Step();
            }
            // A turning weapon may bounce and touch the part again, so more than one contact is
            // allowed here.
            EXPECT_GE(witness->entered, 1) << speed << " in attempt " << attempt;
            EXPECT_NEAR(speedAtImpact, speed, 40) << "before the solver turned it round";
            part->Destroy();
            weapon->Destroy();
        }
}

// Physics may ignore how code moves an object until something comes near it.
TEST_F(PhysicsTest, WhatCodeMovesFarFromEverythingIsMetWhereItIsNow)
{
    constexpr float way = 500; // units
    SceneObject* part = MakePart({}, {40, 40});
    for (int step = 0; step < 100; ++step)
    {
        Step();
        // The part creeps 5 units a step, 500 in all, with nothing near it that would force
        // physics to take notice.
        part->SetPosition({part->Position().x + way / 100, 0});
    }
    // Drops a box from 1000 to -1000 within one second along the given x. It meets the part only
    // if physics has the part in that column.
    const auto isMetAt = [](float x) {
        SceneObject* thrown = MakeBox({x, 1000}, {20, 20}, Layer::Weapon);
        MakeFloating(thrown)->SetVelocity({0, -2000});
        const auto* witness = thrown->Add<Witness>();
        Run(1);
        return witness->entered > 0;
    };
    EXPECT_FALSE(isMetAt(0));
    EXPECT_TRUE(isMetAt(way));

    part->SetPosition({});
    // No step lies between the move and the query, so queries must take up changed transforms by
    // themselves.
    EXPECT_EQ(Physics::OverlapSphere({}, 1).size(), 1u);
    EXPECT_TRUE(Physics::OverlapSphere({way, 0}, 1).empty());
}

TEST_F(PhysicsTest, AJumpMeetsNothingOnTheWay)
{
    SceneObject* part = MakePart({0, 0}, {12, 90});
    auto* witness = part->Add<Witness>();
    SceneObject* weapon = MakeBox({-400, 0}, {30, 4}, Layer::Weapon);
    weapon->Add<RigidBody>()->SetKinematic(true);
    Step();

    // 800 units in one step count as a jump and not as a movement, so nothing between the two
    // places is touched. The fastest weapons above move 60 a step and are still swept.
    weapon->SetPosition({400, 0});
    Step();
    EXPECT_EQ(witness->entered, 0);
    // Arriving by a jump on top of the part is a contact like any other; only the way there is
    // left out.
    weapon->SetPosition({0, 0});
    Step();
    EXPECT_EQ(witness->entered, 1);

    // A new body that is moved before its first step doesn't hit what lies on the way.
    SceneObject* second = MakeBox({-40, 0}, {30, 4}, Layer::Weapon);
    second->Add<RigidBody>()->SetKinematic(true);
    // The way from -40 to 60 leads across the part, but physics has no earlier step of this body
    // to sweep from. The first weapon still overlaps the part, which must not count again.
    second->SetPosition({60, 0});
    Step();
    EXPECT_EQ(witness->entered, 1);
}

TEST_F(PhysicsTest, TriggersNoticeWhateverHasABody)
{
    struct
    {
        const char* name;
        bool hasBody, isKinematic, isNoticed;
    } cases[] = {{"thrown", true, false, true}, {"carried", true, true, true}, {"scenery", false, false, false}};

    for (const auto& [name, hasBody, isKinematic, isNoticed] : cases)
    {
        SceneObject* field = MakeBox({0, 0}, {10, 100}, Layer::Default);
        field->Get<BoxCollider>()->SetTrigger(true);
        auto* witness = field->Add<Witness>();
        SceneObject* thing = MakeBox({-120, 0}, {20, 20}, Layer::Weapon);
        if (hasBody)
        {
            // The carried thing is given the velocity too, yet must not move by it: together with
            // the positions set below it would reach 520 instead of 200.
            MakeFloating(thing)->SetKinematic(isKinematic);
            thing->Get<RigidBody>()->SetVelocity({2000, 0});
        }
        // Eight steps of 40 units lead from -120 to 200. The fourth position, 0, is in the middle
        // of the field, and the last is well outside it.
        for (int step = 0; step < 8; ++step)
        {
            if (!hasBody || isKinematic)
                thing->SetPosition(thing->Position() + Vector3(40, 0));
            Step();
        }
        // The flag is compared as 1 or 0, so entering twice fails the test as well.
        EXPECT_EQ(witness->triggersEntered, isNoticed) << name;
        EXPECT_EQ(witness->triggersLeft, isNoticed) << name;
        EXPECT_NEAR(thing->Position().x, 200, 2) << name << " must pass through";
        field->Destroy();
        thing->Destroy();
    }
}

TEST_F(PhysicsTest, AnImpactTellsTheVelocitiesBeforeIt)
{
    SceneObject* part = MakePart({0, 0}, {40, 200});
    SceneObject* weapon = MakeBox({-300, 0}, {30, 10}, Layer::Weapon);
    // The blade has no body of its own and so belongs to the weapon's. It reaches to -270 and the
    // weapon only to -285, so the blade strikes first.
    SceneObject* blade = MakeBox({-280, 0}, {20, 8}, Layer::Weapon, weapon);
    MakeFloating(weapon)->SetVelocity({1600, 0});
    auto *atBody = weapon->Add<Witness>(), *atCollider = blade->Add<Witness>();
    blade->Get<BoxCollider>()->SetBounciness(0.5f);

    Run(0.3f);
    ASSERT_GE(atBody->entered, 1);
    EXPECT_EQ(atCollider->entered, 1); // only the blade's own contact, not the weapon's
    EXPECT_EQ(atCollider->last.collider, blade->Get<Collider>());
    EXPECT_EQ(atCollider->last.otherBody, part->Get<RigidBody>());
    EXPECT_NEAR(atCollider->last.ownVelocity.x, 1600, 40);
    // The velocity of the other side minus the own one: 0 - 1600. Both are taken before the solver
    // acts, while the body's velocity further down is already the rebound.
    EXPECT_NEAR(atCollider->last.relativeVelocity.x, -1600, 40);
    EXPECT_LT(weapon->Get<RigidBody>()->Velocity().x, 0);
}

TEST_F(PhysicsTest, ContactsComeInTheOrderOfCreationAndOnlyFromWhatIsStillThere)
{
    MakeFloor();
    std::vector<int> order;
    std::vector<SceneObject*> boxes;
    for (int i = 0; i < 4; ++i)
    {
        // The gap to the floor is 1.5 units and a step covers about 6, so all four boxes land in
        // the same step and their contacts are waiting together.
        boxes.push_back(MakeBox({200.0f * static_cast<float>(i), 21.5f}, {40, 40}, Layer::Weapon));
        boxes.back()->Add<RigidBody>()->SetVelocity({0, -300});
        boxes.back()->Add<Witness>()->onEnter = [&order, &boxes, i](const Collision&) {
            order.push_back(i);
            // Box 1 loses its solidity and box 3 its existence after the step has found their
            // contacts but before these are reported, so neither may be heard any more.
            if (i == 0)
                boxes[1]->Get<Collider>()->SetSolid(false);
            if (i == 2)
                boxes[3]->Destroy();
        };
    }
    Step();
    EXPECT_EQ(order, (std::vector{0, 2}));
}

TEST_F(PhysicsTest, WhatIsSwitchedOffTouchesNothingButKeepsItsBounds)
{
    SceneObject* floor = MakeFloor();
    SceneObject* box = MakeBox({0, 21}, {40, 40}, Layer::Weapon);
    auto* body = box->Add<RigidBody>();
    // Brings the box back from wherever it fell, one unit above the floor, and waits until it
    // sleeps. Every switch is thus tried on a sleeping body.
    const auto restAgain = [&] {
        box->SetPosition({0, 21});
        body->SetVelocity({});
        Run(2);
        ASSERT_TRUE(body->IsSleeping());
    };
    const auto falls = [&] {
        Run(0.5f);
        return box->Position().y < -20;
    };
    auto* collider = floor->Get<BoxCollider>();
    // Taken once while everything is on; each switch must leave these bounds unchanged, even when
    // the whole object is inactive.
    const Bounds bounds = collider->GetBounds();

    struct
    {
        const char* name;
        std::function<void(bool)> set;
    } switches[] = {
        {"solid", [&](bool value) { collider->SetSolid(value); }},
        {"component", [&](bool value) { collider->SetEnabled(value); }},
        {"object", [&](bool value) { floor->SetActive(value); }},
        {"trigger", [&](bool value) { collider->SetTrigger(!value); }},
        {"layer", [&](bool value) { floor->SetLayer(value ? Layer::Ground : Layer::IgnoreCollisions); }},
        {"pair", [&](bool value) { Physics::IgnoreCollision(collider, box->Get<Collider>(), !value); }},
    };
    for (const auto& [name, set] : switches)
    {
        SCOPED_TRACE(name);
        restAgain();
        set(false);
        EXPECT_EQ(collider->GetBounds(), bounds);
        // Nothing here calls WakeUp, so the change to the floor must do it. Half a second of
        // falling then takes the box some 120 units down, far below -20.
        EXPECT_TRUE(falls()) << "what sleeps on it must wake";
        set(true);
    }
    // Each round starts by checking that the previous switch was undone; this does the same for
    // the last one.
    restAgain();
}

TEST_F(PhysicsTest, AnInactiveTreeRestsAndGoesOnWhenItReturns)
{
    MakeFloor();
    SceneObject* fighter = MakeObject({}, Layer::Default);
    SceneObject* box = MakeBox({0, 200}, {40, 40}, Layer::Weapon, fighter);
    box->Add<RigidBody>();
    SceneObject* hanging = MakeBox({0, 140}, {10, 60}, Layer::Weapon, fighter);
    hanging->Add<RigidBody>();
    auto* hinge = hanging->Add<HingeJoint>();
    // The first point belongs to the hanging box and the second to the one it is connected to.
    // Both are at y = 170 at the start, so the joint begins without strain.
    hinge->Connect(box->Get<RigidBody>(), {0, 30}, {0, -30});
    Step(3);

    fighter->SetActive(false);
    const Vector3 place = box->Position();
    // While the tree is inactive its bodies follow the parent like plain transforms, so the box
    // must move by exactly (100, 100) and not fall for the whole second.
    fighter->SetPosition({100, 100});
    Run(1);
    EXPECT_NEAR((box->Position() - place - Vector3(100, 100)).Length(), 0, 0.01f);
    EXPECT_TRUE(Physics::OverlapSphere(box->Position(), 5).empty());

    fighter->SetActive(true);
    Run(0.2f);
    // 0.2 s of falling is about 20 units from the new height of place.y + 100. Staying above 95
    // would mean that the body didn't start again.
    EXPECT_LT(box->Position().y, place.y + 95);
    EXPECT_NEAR((hanging->ToWorld({0, 30}) - box->ToWorld({0, -30})).Length(), 0, 1);
}

TEST_F(PhysicsTest, MovingAParentCarriesBodiesAndTheirSpeed)
{
    SceneObject* fighter = MakeObject({}, Layer::Default);
    SceneObject* box = MakeBox({0, 0}, {40, 40}, Layer::Weapon, fighter);
    MakeFloating(box)->SetVelocity({100, 0});
    for (int step = 0; step < 50; ++step)
    {
        // The parent contributes 50 * 1.65 = 82.5 along y, while the body's own velocity
        // contributes 100 along x. Being carried must not be turned into velocity.
        fighter->SetPosition(fighter->Position() + Vector3(0, 1.65f));
        Step();
    }
    EXPECT_NEAR(box->Position().x, 100, 0.5f);
    EXPECT_NEAR(box->Position().y, 82.5f, 0.5f);
    EXPECT_NEAR(box->Get<RigidBody>()->Velocity().x, 100, 0.01f);
}

TEST_F(PhysicsTest, MovedSceneryCarriesAndHits)
{
    SceneObject* platform = MakeBox({0, -10}, {400, 20}, Layer::Ground); // without a RigidBody
    SceneObject* box = MakeBox({0, 21}, {40, 40}, Layer::Weapon);
    auto* body = box->Add<RigidBody>();
    Run(2);
    ASSERT_TRUE(body->IsSleeping());
    for (int step = 0; step < 50; ++step)
    {
        // A rise of 2 units a step adds up to 100, so the box, whose centre rests at 20, should be
        // carried to 120 without sinking in or being flung up.
        platform->SetPosition(platform->Position() + Vector3(0, 2));
        Step();
    }
    EXPECT_NEAR(box->Position().y, 120, 4);

    platform->SetPosition({0, -1000}); // jumps away, so the box must wake and fall
    Run(0.5f);
    EXPECT_LT(box->Position().y, 60);
}

// A SceneryCollider must not move after its first step, but other changes must still take effect.
TEST_F(PhysicsTest, GroundHoldsUntilItIsSwitchedOffOrGone)
{
    struct
    {
        const char* how;
        std::function<void(SceneObject&)> open;
    } cases[] = {{"nothing", [](SceneObject&) {}},
                 {"not solid", [](SceneObject& piece) { piece.Get<Collider>()->SetSolid(false); }},
                 {"inactive", [](SceneObject& piece) { piece.SetActive(false); }},
                 {"destroyed", [](SceneObject& piece) { piece.Destroy(); }},
                 {"another shape", [](SceneObject& piece) {
                      piece.Get<SceneryCollider>()->SetPoints({{-10, -20}, {10, -20}, {10, -10}, {-10, -10}});
                  }}};
    float x = 0;
    for (const auto& [how, open] : cases)
    {
        // Every case gets its own place, because the ground and boxes of earlier cases are not
        // removed.
        x += 1000;
        SceneObject* piece = MakeObject({}, Layer::Ground);
        piece->Add<SceneryCollider>()->SetPoints({{-100, -20}, {100, -20}, {100, 0}, {-100, 0}});
        piece->SetPosition({x, 0}); // moved in the frame of its creation, as pieces of a floor are
        // The box covers 30 to 70 units right of the piece's origin. That is on the first outline,
        // but beside the one that reaches only from -10 to 10, so the box falls past it.
        SceneObject* box = MakeBox({x + 50, 22}, {40, 40}, Layer::Weapon);
        box->Add<RigidBody>();
        Run(0.3f);
        ASSERT_NEAR(box->Position().y, 20, 2) << how;

        open(*piece);
        // The test wakes the box itself, so what it checks is whether the ground still holds, not
        // whether the change wakes sleepers.
        box->Get<RigidBody>()->WakeUp();
        Run(1);
        // The box must fall in every case but the first, which shows that waking alone doesn't let
        // it through. Comparing with a std::string compares the text and not the pointers.
        EXPECT_EQ(box->Position().y < -100, how != std::string("nothing")) << how;
    }
}

TEST_F(PhysicsTest, ScaledParentsScaleTheirColliders)
{
    SceneObject* holder = MakeObject({500, 0}, Layer::Default);
    holder->SetLocalScale({1, 50, 1});
    SceneObject* wall = MakeObject({500, 0}, Layer::Ground, holder);
    // With a local scale of one the wall takes over the holder's scale, so its height of 20
    // becomes 20 * 50 = 1000 while its width stays 20.
    wall->SetLocalScale(Vector3::One());
    wall->Add<BoxCollider>()->SetBox({}, {20, 20});
    EXPECT_NEAR(wall->Get<Collider>()->GetBounds().Size().y, 1000, 0.1f);

    SceneObject* box = MakeBox({400, 480}, {20, 20}, Layer::Weapon);
    MakeFloating(box)->SetVelocity({1600, 0});
    Run(0.5f);
    // The wall's left side is at 490 and the box is 10 from centre to edge, so it stops at 480. At
    // that height, 480, only the stretched wall can be in its way.
    EXPECT_LT(box->Position().x, 482);
}

TEST_F(PhysicsTest, ACollidersPlaceInItsBodyMayChange)
{
    MakeFloor();
    SceneObject* box = MakeBox({0, 22}, {40, 40}, Layer::Weapon);
    box->Add<RigidBody>();
    SceneObject* foot = MakeBox({0, 22}, {20, 20}, Layer::Weapon, box);
    Run(1);
    for (int step = 0; step < 50; ++step)
    {
        // The foot starts inside the box and first sticks out after more than 10 steps. After 50
        // its lower edge is 50 + 10 = 60 below the box's centre, which is the height expected at
        // the end.
        foot->SetLocalPosition({0, foot->LocalPosition().y - 1});
        Step();
    }
    EXPECT_NEAR(box->Position().y, 60, 4); // pushed up by its foot
}

TEST_F(PhysicsTest, ForcesLastOneStepAndScaleWithMass)
{
    struct
    {
        ForceMode mode;
        float force, speed;
    } cases[] = {{ForceMode::Force, 3e8f, 3750},
                 {ForceMode::Impulse, 1.6e6f, 1000},
                 {ForceMode::VelocityChange, 700, 700},
                 {ForceMode::Acceleration, 5000, 100}};
    // A step of 0.02 s and a mass of 1600 give 3e8 * 0.02 / 1600 = 3750 for a force and 1.6e6 /
    // 1600 = 1000 for an impulse. The other two modes ignore mass: 700 directly, and 5000 * 0.02 =
    // 100.
    for (const auto& [mode, force, speed] : cases)
    {
        // Objects of earlier rounds stay at the same place, so they are on a layer where they
        // don't touch.
        SceneObject* object = MakeBox({}, {40, 40}, Layer::IgnoreCollisions);
        RigidBody* body = MakeFloating(object);
        body->SetMass(1600);
        body->AddForce({force, 0}, mode);
        Step();
        EXPECT_NEAR(body->Velocity().x, speed, speed * 0.001f) << EnumName(mode);
        // A force that was kept after its step would go on speeding the body up here.
        Step(10);
        EXPECT_NEAR(body->Velocity().x, speed, speed * 0.001f) << EnumName(mode);
    }
}

TEST_F(PhysicsTest, FrozenAxesStayWhereTheyAre)
{
    struct
    {
        int32_t bits;
        bool movesX, movesY, turns;
    } cases[] = {{0, true, true, true},
                 {56, true, true, true}, // z and the turns about x and y, which don't exist in 2D
                 {Freeze::PositionX, false, true, true},
                 {Freeze::PositionY | Freeze::RotationX, true, false, true},
                 {Freeze::PositionX | Freeze::PositionY, false, false, true},
                 {Freeze::RotationZ, true, true, false},
                 {Freeze::All, false, false, false}};
    for (const auto& [bits, movesX, movesY, turns] : cases)
    {
        SceneObject* target = MakeBox({0, 0}, {60, 60}, Layer::Default);
        RigidBody* body = MakeFloating(target);
        body->SetConstraints(bits);
        // Flies towards the target's centre but strikes its left side near the lower corner, so
        // the blow can push along both axes and also turn the target.
        SceneObject* weapon = MakeBox({-110, -80}, {20, 20}, Layer::Weapon);
        MakeFloating(weapon)->SetVelocity({1100, 800});
        weapon->Get<RigidBody>()->SetMass(3);
        Run(0.3f);
        EXPECT_EQ(std::abs(target->Position().x) > 1, movesX) << bits << ": " << target->Position().x;
        EXPECT_EQ(std::abs(target->Position().y) > 1, movesY) << bits << ": " << target->Position().y;
        // DeltaAngle brings the angle into the range around zero, so that 359.9 degrees counts as
        // a turn of 0.1 and not as a large one.
        EXPECT_EQ(std::abs(DeltaAngle(0, target->Euler().z)) > 0.5f, turns) << bits << ": " << target->Euler().z;
        target->Destroy();
        weapon->Destroy();
    }
}

TEST_F(PhysicsTest, StiffSpringsLiftAHeavyBodyToTheirAnchor)
{
    SceneObject* anchor = MakeObject({0, 0}, Layer::IgnoreCollisions);
    anchor->Add<RigidBody>()->SetKinematic(true);
    SceneObject* victim = MakeBox({0, 0}, {60, 90}, Layer::CharacterParts);
    victim->Add<RigidBody>()->SetMass(1600);
    for (const float spring : {1e6f, 2e6f})
    {
        auto* joint = victim->Add<SpringJoint>();
        // The weaker spring holds the body's centre and the stronger one a point 40 units below
        // it. Both pull towards the same anchor, so they can never both be slack.
        joint->Connect(anchor->Get<RigidBody>(), {0, spring > 1e6f ? -40.0f : 0}, {});
        joint->SetSpring(spring);
    }
    float topSpeed = 0;
    for (int step = 0; step < 150; ++step)
    {
        anchor->SetPosition(anchor->Position() + Vector3(0, 1.65f));
        Step();
        topSpeed = std::max(topSpeed, victim->Get<RigidBody>()->Velocity().Length());
    }
    // The anchor rises 150 * 1.65 = 247.5. Together the springs give 3e6 per unit against a weight
    // of 1600 * 981 = 1.57e6, so the load costs only half a unit; the tolerance is for the two
    // points 40 apart.
    EXPECT_NEAR(victim->Position().y, 247, 60);
    // Applied as a plain force for one step, the stretched spring would give 40 * 2e6 / 1600 *
    // 0.02 = 1000, twice the limit. Stiff springs therefore need a gentler solution than that.
    EXPECT_LT(topSpeed, 500); // one spring is stretched by 40 units at the start
}

TEST_F(PhysicsTest, ABallRollsToRest)
{
    MakeFloor();
    SceneObject* ball = MakeObject({-1500, 26}, Layer::Weapon);
    ball->Add<SphereCollider>()->SetSphere({}, 25);
    ball->Add<RigidBody>()->SetVelocity({600, 0});
    Run(9);
    // A ball that rolled without loss would keep its speed and never sleep, so rolling itself has
    // to slow it down.
    EXPECT_TRUE(ball->Get<RigidBody>()->IsSleeping());
}

TEST_F(PhysicsTest, CastsFindTheNearestThatCounts)
{
    SceneObject* wall = MakeBox({500, 0}, {100, 400}, Layer::Ground);
    SceneObject* field = MakeBox({300, 0}, {20, 400}, Layer::Default);
    field->Get<Collider>()->SetTrigger(true);
    SceneObject* around = MakeBox({0, 0}, {100, 100}, Layer::Default); // the casts start inside it

    const auto expectHit = [](const std::optional<PhysicsHit>& hit, const SceneObject* object, float distance) {
        ASSERT_TRUE(hit);
        EXPECT_EQ(hit->collider->Owner(), object);
        EXPECT_NEAR(hit->distance, distance, 1);
        EXPECT_NEAR(hit->normal.x, -1, 0.01f);
    };
    const float unlimited = std::numeric_limits<float>::infinity();
    // The hit is the wall's left side at 500 - 50 = 450. The trigger at 290 is passed over unless
    // the query asks for triggers, as the next one does.
    expectHit(Physics::Raycast({}, {1, 0}, unlimited), wall, 450);
    expectHit(Physics::Raycast({}, {1, 0}, 1000, {.hitsTriggers = true}), field, 290);
    // The size is given as half extents: turned by 45 degrees, the box reaches 10 * sqrt(2) = 14.1
    // ahead. The direction has length 3, yet the distance is still in units.
    expectHit(Physics::BoxCast({}, {10, 10}, 45, {3, 0}, 1000), wall, 450 - 14.1f);
    expectHit(Physics::SphereCast({}, 30, {1, 0}, unlimited), wall, 420);
    EXPECT_FALSE(Physics::Raycast({}, {1, 0}, 449));
    EXPECT_FALSE(Physics::SphereCast({}, 30, {1, 0}, 1000, {.layers = Layer::MaskOf(Layer::Weapon)}));
    EXPECT_FALSE(Physics::BoxCast({}, {10, 10}, 0, {0, 1}, 1000));

    // An object that code has just moved is found at its new place.
    wall->SetPosition({600, 0});
    expectHit(Physics::Raycast({}, {1, 0}, 1000), wall, 550);

    // The colliders that casts skip because they start inside them are still found by an overlap
    // query.
    EXPECT_EQ(Physics::OverlapSphere({40, 0}, 20), std::vector<Collider*>{around->Get<Collider>()});
    EXPECT_NEAR(wall->Get<Collider>()->Raycast({600, 10000}, {0, -1}, 20000)->y, 200, 0.1f);

    SceneObject* shell = MakeBox({600, 500}, {40, 20}, Layer::Weapon);
    auto* body = shell->Add<RigidBody>();
    // The shell's lower side is at 490 and the moved wall's top at 200, which leaves 290. Upwards
    // there is nothing, so no distance is returned.
    EXPECT_NEAR(body->SweepDistance({0, -1}, 1000).value_or(0), 290, 1);
    EXPECT_FALSE(body->SweepDistance({0, 1}, 1000));
}

TEST_F(PhysicsTest, WhatIsNotANumberStaysOutside)
{
    Log::SetQuiet(true);
    SceneObject* box = MakeBox({0, 0}, {40, 40}, Layer::Weapon);
    RigidBody* body = MakeFloating(box);
    const float nothing = std::numeric_limits<float>::quiet_NaN();
    const int64_t errors = Log::ErrorCount();
    body->SetVelocity({nothing, 0});
    body->AddForce({0, nothing});
    body->SetAngularVelocity({0, 0, nothing});
    Step();
    EXPECT_EQ(box->Position(), Vector3());
    // Each of the three calls must be refused and logged once. The position check alone would not
    // tell which of them let the value in.
    EXPECT_EQ(Log::ErrorCount(), errors + 3);
    Log::SetQuiet(false);
}

// Nothing may depend on where objects lie in memory.
TEST_F(PhysicsTest, TheSameThrowsGiveTheSameBits)
{
    const auto play = [] {
        // Every play draws the same places, sizes and spins from here on, so a difference in the
        // results can only come from elsewhere.
        Random::Game.Seed(5);
        MakeFloor();
        std::vector<SceneObject*> things;
        std::vector<std::unique_ptr<std::byte[]>> padding;
        for (int i = 0; i < 60; ++i)
        {
            // Blocks of changing size between the objects shift their addresses from one play to
            // the next. They come from a generator that isn't reseeded, and they don't disturb the
            // draws that shape the scene.
            padding.push_back(std::make_unique<std::byte[]>(static_cast<size_t>(Random::Looks.Int(1, 5000))));
            // Braces evaluate their values from left to right, so x always gets the first draw.
            // Function arguments would leave that order to the compiler.
            const Vector3 place{Random::Game.Range(-200, 200), Random::Game.Range(50, 900)};
            things.push_back(MakeBox(place, {Random::Game.Range(10, 60), 20}, i % 3 ? Layer::Default : Layer::Weapon));
            things.back()->Add<RigidBody>()->SetAngularVelocity({0, 0, Random::Game.Range(-9, 9)});
            if (i % 5 == 4)
                things.back()->Add<HingeJoint>()->Connect(things[things.size() - 2]->Get<RigidBody>());
            // At i = 6 this destroys box 3, to which box 4 was hinged two rounds earlier, so
            // joints that lose a partner are part of the comparison.
            if (i % 7 == 6)
                things[static_cast<size_t>(i / 2)]->Destroy();
        }
        Run(4);
        std::vector<Vector3> places;
        // Walks the scene and not the list of things, which still holds pointers to destroyed
        // boxes. The order of the roots is thereby compared too.
        for (const SceneObject* root : Scene::Roots())
            places.push_back(root->Position());
        // The places are already copied, so the scene can go. The restart gives the next play an
        // empty one and leaves a running loop for the fixture to stop.
        FrameLoop::Stop();
        FrameLoop::Start({.hasWindow = false});
        return places;
    };
    const std::vector<Vector3> first = play();
    EXPECT_EQ(first, play());
    EXPECT_EQ(first, play());
}
