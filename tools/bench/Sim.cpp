#include "Bench.h"

#include "engine/Physics.h"
#include "engine/SceneObject.h"

#include <algorithm>
#include <cmath>

// 24 ragdoll parts and 30 projectiles are thrown onto an uneven floor, 40 times for 250 steps of the game's own
// physics. In the data y points down, and angles are radians that grow from x towards y.

constexpr int stepCount = 10000, stepsPerThrow = 250;

struct Throw
{
    SceneObject* object;
    RigidBody* body;
    Vector3 position, velocity, spin;
    Quaternion rotation;

    void Begin() const
    {
        object->SetPosition(position);
        object->SetRotation(rotation);
        body->SetVelocity(velocity);
        body->SetAngularVelocity(spin);
    }
};

struct Joint
{
    SceneObject *first, *second;
    Vector3 atFirst, atSecond; // the joint's place in each object's own space

    float Gap() const { return (first->ToWorld(atFirst) - second->ToWorld(atSecond)).Length(); }
};

static std::vector<Throw> throws;
static std::vector<Joint> joints;

static SceneObject* MakeShape(const std::string& shape, int32_t layer, Vector3 position, Vector2 size, float angle)
{
    SceneObject* object = SceneObject::Create(shape);
    object->SetLayer(layer);
    object->SetPosition(position);
    object->SetEuler({0, 0, -angle * degreesPerRadian});
    if (shape == "circle")
        object->Add<SphereCollider>()->SetSphere({}, size.x / 2);
    else
        object->Add<BoxCollider>()->SetBox({}, size);
    return object;
}

static void ReadScene()
{
    for (const auto& row : ReadRows("sim.txt"))
    {
        const auto number = [&row](size_t index) { return std::stof(row[index]); };
        if (row[0] == "static")
        {
            MakeShape("box", Layer::Ground, {number(1), -number(2)}, {number(3), number(4)}, number(5));
        }
        else if (row[0] == "body")
        {
            // Bodies of group 1 don't collide with each other; those of group 2 collide with everything.
            const int32_t layer = row[2] == "1" ? Layer::Weapon : Layer::Default;
            const Vector3 position{number(3), -number(4)};
            const Vector2 size{number(5), number(6)};
            SceneObject* object = MakeShape(row[1], layer, position, size, number(7));
            object->Get<Collider>()->SetBounciness(0.1f);
            auto* body = object->Add<RigidBody>();
            const float area = row[1] == "circle" ? std::numbers::pi_v<float> * size.x * size.x / 4 : size.x * size.y;
            body->SetMass(area * 1e-4f); // 1 kg/m²
            body->SetAngularDrag(0);
            const Vector3 velocity{number(8), -number(9)}, spin{0, 0, -number(10)};
            throws.push_back({object, body, position, velocity, spin, object->Rotation()});
        }
        else
        {
            const Throw &first = throws[std::stoul(row[1])], &second = throws[std::stoul(row[2])];
            const Vector3 place{number(3), -number(4)};
            joints.push_back(
                {first.object, second.object, first.object->ToLocal(place), second.object->ToLocal(place)});
            auto* hinge = second.object->Add<HingeJoint>();
            hinge->Connect(first.body, joints.back().atSecond, joints.back().atFirst);
            hinge->SetFriction(0);
        }
    }
}

int RunSim()
{
    ReadScene();
    float largestGap = 0;
    double heights = 0;
    int lostCount = 0;

    const Stopwatch time;
    for (int step = 0; step < stepCount; ++step)
    {
        if (step % stepsPerThrow == 0)
            std::for_each(throws.begin(), throws.end(), [](const Throw& thrown) { thrown.Begin(); });
        for (const Throw& thrown : throws)
            thrown.body->WakeUp(); // nothing sleeps in this workload
        Physics::Step();
        Physics::DeliverContacts();

        if (step % stepsPerThrow != stepsPerThrow - 1)
            continue;
        for (const Joint& joint : joints)
            largestGap = std::max(largestGap, joint.Gap());
        for (const Throw& thrown : throws)
        {
            const Vector3 place = thrown.object->Position();
            heights -= place.y;
            lostCount += place.y < -150 || std::abs(place.x) > 1200;
        }
    }
    Report("sim_steps_per_s", stepCount / time.Seconds(), "steps/s");

    constexpr int throwCount = stepCount / stepsPerThrow;
    Report("check_mean_y", heights / throwCount / static_cast<double>(throws.size()), "units");
    Report("check_joint_gap", largestGap, "units");
    Report("check_lost", lostCount / static_cast<double>(throwCount), "bodies/cycle");
    return 0;
}
