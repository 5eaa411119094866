#include "engine/FrameLoop.h"
#include "engine/Clock.h"
#include "engine/Physics.h"
#include "engine/Routine.h"
#include "engine/SceneObject.h"
#include "engine/StepBlend.h"

#include <gtest/gtest.h>

class FrameLoopTest : public testing::Test
{
protected:
    void SetUp() override { ASSERT_TRUE(FrameLoop::Start({.hasWindow = false})); }
    void TearDown() override { FrameLoop::Stop(); }
};

class Diary : public Component
{
public:
    void OnFirstFrame() override
    {
        Write("first");
        WriteFromRoutine();
    }
    void OnFixedStep() override { Write("step"); }
    void OnTriggerEnter(Collider*) override { Write("contact"); }
    void OnFrame() override { Write("frame"); }
    void OnAfterFrame() override { Write("after"); }
    void OnDestroy() override { Write("destroyed"); }

    static inline std::string text;

private:
    static void Write(std::string_view what) { (text += what) += " "; }
    Routine WriteFromRoutine()
    {
        co_await NextFrame();
        Write("routine");
        co_await EndOfFrame();
        Write("end");
        Owner()->Destroy();
    }
};

TEST_F(FrameLoopTest, APhaseFollowsTheOther)
{
    Diary::text.clear();
    SceneObject* object = SceneObject::Create("Diary");
    object->Add<SphereCollider>()->SetTrigger(true);
    object->Add<RigidBody>()->SetUseGravity(false);
    object->Add<Diary>();
    SceneObject::Create("Wall")->Add<SphereCollider>();

    FrameLoop::Advance(0.04f);
    EXPECT_EQ(Diary::text, "first step contact step frame after ");
    Diary::text.clear();
    FrameLoop::Advance(0.01f);
    EXPECT_EQ(Diary::text, "frame routine after end destroyed ");
}

class StepCounter : public Component
{
public:
    void OnFixedStep() override
    {
        count++;
        if (count == pausesAt)
            Clock::SetTimeScale(0);
    }
    int count = 0;
    int pausesAt = -1;
};

TEST_F(FrameLoopTest, FiftyStepsASecondAtAnyFrameRate)
{
    auto* counter = SceneObject::Create("Counter")->Add<StepCounter>();
    struct
    {
        int framesPerSecond;
        float timeScale;
        int stepsInTenSeconds;
    } cases[] = {{23, 1, 500},    {50, 1, 500},  {60, 1, 500}, {144, 1, 500},
                 {60, 0.5f, 250}, {60, 2, 1000}, {60, 0, 0},   {5, 1, 250}};

    for (const auto [framesPerSecond, timeScale, steps] : cases)
    {
        Clock::SetTimeScale(timeScale);
        counter->count = 0;
        for (int frame = 0; frame < 10 * framesPerSecond; frame++)
        {
            const int before = counter->count;
            FrameLoop::Advance(1.0f / static_cast<float>(framesPerSecond));
            EXPECT_LE(counter->count - before, Clock::maxStepsPerFrame);
        }
        EXPECT_NEAR(counter->count, steps, 1) << framesPerSecond << " fps at time scale " << timeScale;
    }
}

TEST_F(FrameLoopTest, APauseEndsTheStepsAtOnceWhileUnscaledTimeGoesOn)
{
    auto* counter = SceneObject::Create("Counter")->Add<StepCounter>();
    counter->pausesAt = 2;
    for (int frame = 0; frame < 10; frame++)
        FrameLoop::Advance(0.1f);
    EXPECT_EQ(counter->count, 2);
    EXPECT_NEAR(Clock::UnscaledTime(), 1, 0.001);
    EXPECT_NEAR(Clock::Time(), 0.1, 0.001);
}

// Runs to the right, followed by a camera.
class Runner : public Component
{
public:
    void OnFixedStep() override
    {
        GetTransform()->SetPosition(GetTransform()->Position() + Vector3(4, 0));
        const Vector3 way = GetTransform()->Position() - camera->Position();
        camera->SetPosition(camera->Position() + way * 0.1f);
    }
    void OnAfterFrame() override { drawn.push_back(StepBlend::DrawnPosition(*camera).x); }

    Ref<SceneObject> camera;
    std::vector<float> drawn;
};

TEST_F(FrameLoopTest, AFollowingCameraNeverShowsTheSamePlaceTwiceInARow)
{
    for (const float framesPerSecond : {60.0f, 144.0f})
    {
        auto* runner = SceneObject::Create("Runner")->Add<Runner>();
        runner->camera = SceneObject::Create("Camera");
        StepBlend::Add(runner->camera);
        for (int frame = 0; frame < 300; frame++)
            FrameLoop::Advance(1 / framesPerSecond);

        // Once the camera keeps up, it moves as evenly as the runner: 200 units a second.
        for (size_t i = 200; i < runner->drawn.size(); i++)
            ASSERT_NEAR(runner->drawn[i] - runner->drawn[i - 1], 200 / framesPerSecond, 0.05f) << "frame " << i;
    }
}
