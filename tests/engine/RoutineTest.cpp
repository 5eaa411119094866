#include "engine/Routine.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace
{
// A local object of a routine. It must be destroyed when the routine ends.
struct Guard
{
    int& count;
    explicit Guard(int& open) : count(open) { ++count; }
    ~Guard() { --count; }
};

class Actor : public Component
{
public:
    std::string log;
    int open = 0;
    bool isReady = false;

    Routine Wait(float seconds)
    {
        Guard guard(open);
        log += "a";
        co_await Seconds(seconds);
        log += "b";
    }
    Routine WaitUnscaled(float seconds)
    {
        co_await UnscaledSeconds(seconds);
        log += "u";
    }
    Routine CountFrames()
    {
        for (;;)
        {
            co_await NextFrame();
            log += ".";
        }
    }
    Routine UntilReady()
    {
        co_await Until{[this] { return isReady; }};
        log += "r";
    }
    Routine AtEnds()
    {
        co_await EndOfFrame();
        log += "1";
        co_await EndOfFrame();
        log += "2";
    }
    Routine Outer()
    {
        co_await Inner();
        log += "o";
    }
    Routine Inner()
    {
        co_await Wait(0.04f);
        co_await Immediate();
        log += "i";
    }
    Routine AgainAndAgain()
    {
        for (;;)
            co_await Wait(0.02f);
    }
    Routine Immediate()
    {
        log += "!";
        co_return;
    }
    Routine SwitchOff(bool andOn)
    {
        Guard guard(open);
        Owner()->SetActive(false);
        if (andOn)
            Owner()->SetActive(true);
        log += "x"; // the routine still runs to its next wait
        co_await NextFrame();
        log += "never";
    }
    Routine DestroyOwner()
    {
        Guard guard(open);
        co_await NextFrame();
        Owner()->Destroy();
        log += "d";
        co_await NextFrame();
        log += "never";
    }
    Routine Fail()
    {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }
};

class RoutineTest : public testing::Test
{
protected:
    void SetUp() override
    {
        FrameLoop::Start({.hasWindow = false});
        actor = SceneObject::Create("actor")->Add<Actor>();
    }
    void TearDown() override { FrameLoop::Stop(); }

    static void Run(int frames)
    {
        for (int i = 0; i < frames; ++i)
            FrameLoop::Advance(0.02f);
    }

    Actor* actor = nullptr;
};
} // namespace

TEST_F(RoutineTest, RunsToItsFirstWaitAtOnceAndASecondIsFiftySteps)
{
    const Routine routine = actor->Wait(1);
    EXPECT_EQ(actor->log, "a");
    Run(49);
    EXPECT_TRUE(routine.IsRunning());
    Run(1);
    EXPECT_EQ(actor->log, "ab");
    EXPECT_FALSE(routine.IsRunning());
}

TEST_F(RoutineTest, EachKindOfWait)
{
    Clock::SetTimeScale(0);
    actor->Wait(0.02f);
    actor->WaitUnscaled(0.04f);
    Run(2);
    EXPECT_EQ(actor->log, "au") << "scaled time stands still";
    Clock::SetTimeScale(1);
    Run(1);
    EXPECT_EQ(actor->log, "aub");

    actor->log.clear();
    actor->UntilReady();
    Run(2);
    EXPECT_EQ(actor->log, "");
    actor->isReady = true;
    Run(1);
    EXPECT_EQ(actor->log, "r");

    actor->log.clear();
    actor->AtEnds();
    Run(1);
    EXPECT_EQ(actor->log, "1");
    Run(1);
    EXPECT_EQ(actor->log, "12");
}

TEST_F(RoutineTest, NestedOnesLoseNoFrame)
{
    actor->Outer();
    Run(1);
    EXPECT_EQ(actor->log, "a");
    Run(1);
    EXPECT_EQ(actor->log, "ab!io");
}

TEST_F(RoutineTest, EndsWithItsObjectsActivity)
{
    actor->Wait(0.02f);
    actor->SetEnabled(false); // disabling the component alone doesn't end the routine
    Run(1);
    EXPECT_EQ(actor->log, "ab");

    const Routine routine = actor->Wait(0.02f);
    EXPECT_EQ(actor->open, 1);
    actor->Owner()->SetActive(false);
    EXPECT_EQ(actor->open, 0);
    EXPECT_FALSE(routine.IsRunning());
    actor->Owner()->SetActive(true);
    Run(3);
    EXPECT_EQ(actor->log, "aba");
}

TEST_F(RoutineTest, ALoopThatOnlyWaitsForOthersEndsWithThem)
{
    actor->Owner()->SetActive(false);
    const Routine routine = actor->AgainAndAgain();
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_EQ(actor->log, "a");
}

TEST_F(RoutineTest, MayEndItsOwnObject)
{
    for (const bool andOn : {false, true})
    {
        actor->Owner()->SetActive(true);
        actor->log.clear();
        actor->SwitchOff(andOn);
        EXPECT_EQ(actor->open, 0);
        Run(2);
        EXPECT_EQ(actor->log, "x");
    }

    int open = 0;
    std::string log;
    class Reporter : public Component
    {
    public:
        Actor* actor = nullptr;
        int* open = nullptr;
        std::string* log = nullptr;
        void OnDestroy() override
        {
            *open = actor->open;
            *log = actor->log;
        }
    };
    auto* reporter = actor->Owner()->Add<Reporter>();
    reporter->actor = actor;
    reporter->open = &open;
    reporter->log = &log;
    actor->log.clear();
    actor->DestroyOwner();
    Run(2);
    EXPECT_EQ(log, "d");
    EXPECT_EQ(open, 0);
}

TEST_F(RoutineTest, StopsByItsHandleAndByItsComponent)
{
    Routine frames = actor->CountFrames();
    Run(2);
    EXPECT_EQ(actor->log, "..");
    frames.Stop();
    frames.Stop();
    Run(1);
    EXPECT_EQ(actor->log, "..");

    actor->CountFrames();
    actor->Wait(1);
    actor->StopAllRoutines();
    EXPECT_EQ(actor->open, 0);
    Run(1);
    EXPECT_EQ(actor->log, "..a");
}

TEST_F(RoutineTest, AnExceptionEndsItWithOneLogLine)
{
    std::vector<std::string> lines;
    Log::SetListener([&lines](LogLevel, std::string_view line) { lines.emplace_back(line); });
    const Routine routine = actor->Fail();
    Run(1);
    Log::SetListener({});
    EXPECT_FALSE(routine.IsRunning());
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("actor"), std::string::npos);
    EXPECT_NE(lines[0].find("broken"), std::string::npos);
}
