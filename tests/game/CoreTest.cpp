#include "EngineTest.h"
#include "core/CustomPlayerPrefs.h"
#include "core/GameType.h"
#include "core/Scheduler.h"
#include "core/TouchManager.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/PreferencesStore.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "progression/StatisticsManager.h"

#include <filesystem>
#include <thread>
#include <unistd.h>

class CoreTest : public EngineTest
{
protected:
    void SetUp() override
    {
        Log::SetListener([this](LogLevel, std::string_view line) { log.emplace_back(line); });
        ASSERT_NO_FATAL_FAILURE(Start({.hasWindow = false, .preferencesFolder = folder}));
    }
    void TearDown() override
    {
        EngineTest::TearDown();
        std::filesystem::remove_all(folder);
    }

    size_t Logged(std::string_view part) const
    {
        return static_cast<size_t>(std::count_if(
            log.begin(), log.end(), [part](const std::string& line) { return line.find(part) != std::string::npos; }));
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("core" + std::to_string(getpid()));
    std::vector<std::string> log;
};

// ---- Singletons ----

class Keeper : public SingletonComponent<Keeper>
{
    REFLECT(Keeper)
};

TEST_F(CoreTest, ASingletonIsMadeOnceAndNotAgainAfterItsEnd)
{
    EXPECT_FALSE(Keeper::InstanceIfExist());
    Keeper* keeper = Keeper::Instance();
    ASSERT_TRUE(keeper);
    EXPECT_EQ(keeper->GetTransform()->Parent()->Object()->Name(), "AutoSingletons");
    EXPECT_EQ(Logged("Create singleton : Keeper"), 1u);

    SceneObject* second = SceneObject::Create("Second");
    second->Add<Keeper>();
    EXPECT_EQ(Logged("More than one awake of SingletonComponent Keeper"), 1u);
    EXPECT_EQ(Keeper::Instance(), keeper);

    second->Destroy();
    keeper->Owner()->Destroy();
    Run(0.1f);
    EXPECT_FALSE(Keeper::Instance());

    Scene::Clear(); // as FrameLoop::Stop() does
    EXPECT_TRUE(Keeper::Instance());
}

// ---- Scheduler ----

class Bell : public Component
{
public:
    void Ring() { rings++; }
    int rings = 0;

private:
    REFLECT(Bell)
};

class SchedulerTest : public CoreTest
{
protected:
    void SetUp() override
    {
        CoreTest::SetUp();
        scheduler = Scheduler::Instance();
        bell = SceneObject::Create("Bell")->Add<Bell>();
    }
    ScheduledMethod Ring() const { return Delegate<>(bell.Get(), &Bell::Ring); }

    Ref<Scheduler> scheduler;
    Ref<Bell> bell;
};

TEST_F(SchedulerTest, FiresOnceOrAgainAndAgain)
{
    scheduler->CallMethodWithDelay(bell, Ring(), 1);
    Run(0.9f);
    EXPECT_EQ(bell->rings, 0);
    Run(5);
    EXPECT_EQ(bell->rings, 1);

    scheduler->ScheduleMethod(bell, Ring(), 1);
    Run(0.6f);
    scheduler->ScheduleMethod(bell, Ring(), 1); // restarts the interval
    Run(0.9f);
    EXPECT_EQ(bell->rings, 1);
    Run(1.2f);
    EXPECT_EQ(bell->rings, 3);
    EXPECT_EQ(Logged("Scheduler: update interval"), 1u);
}

TEST_F(SchedulerTest, OnlyWhatDoesntWaitFiresInAPause)
{
    Clock::SetTimeScale(0);
    scheduler->CallMethodWithDelay(bell, Ring(), 0.01f);
    Run(1);
    EXPECT_EQ(bell->rings, 0);
    scheduler->CallMethodWithDelay(bell, Ring(), 0);
    Run(1);
    EXPECT_EQ(bell->rings, 1);
}

TEST_F(SchedulerTest, ALongFrameIsMadeUpForOneByOne)
{
    scheduler->ScheduleMethod(bell, Ring(), 0.03f); // a frame of 0.1 s lasts more than three intervals
    for (int frame = 1; frame <= 3; frame++)
    {
        FrameLoop::Advance(0.1f);
        EXPECT_EQ(bell->rings, frame);
    }
    Clock::SetTimeScale(0);
    Advance(5); // no time passes, but each frame makes up for one more missed call
    EXPECT_EQ(bell->rings, 8);
}

TEST_F(SchedulerTest, WhatIsUnscheduledOrHasNoTargetStaysSilent)
{
    scheduler->ScheduleMethod(bell, Ring());
    scheduler->UnscheduleMethod(bell, Ring());
    scheduler->ScheduleMethod(bell, Ring()); // only restarts the task that is about to be removed
    Run(1);
    EXPECT_EQ(bell->rings, 0);

    int calls = 0;
    scheduler->CallMethodWithDelay(bell, [&calls] { calls++; }, 0.5f);
    bell->Owner()->Destroy();
    Run(1);
    EXPECT_EQ(calls, 0);
}

// ---- Preferences ----

class PreferencesTest : public CoreTest
{
protected:
    // Whether the key is on the disk, so that the next start of the game would find it.
    bool IsStored(const std::string& key) const
    {
        while (PreferencesStore::IsWriting())
            std::this_thread::yield();
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
            if (file.is_regular_file() && Files::ReadText(file.path())->find(key) != std::string::npos)
                return true;
        return false;
    }
};

TEST_F(PreferencesTest, ManyRequestsMakeOneLateWrite)
{
    for (int i = 0; i < 10; i++)
    {
        CustomPlayerPrefs::SetInt("coins", i, true);
        Run(0.1f);
    }
    EXPECT_EQ(Logged("Scheduler: update interval"), 9u);
    EXPECT_FALSE(IsStored("coins"));
    Run(1.1f);
    EXPECT_TRUE(IsStored("coins"));
}

class AskingForMore : public Component // requests another save after the first write
{
public:
    void OnAfterFrame() override
    {
        if (std::filesystem::exists(folder) && !std::filesystem::is_empty(folder) && !hasAsked)
        {
            hasAsked = true;
            CustomPlayerPrefs::SetInt("gems", 1, true);
        }
    }
    std::string folder;
    bool hasAsked = false;

private:
    REFLECT(AskingForMore)
};

TEST_F(PreferencesTest, ARequestRightAfterAWriteIsKept)
{
    SceneObject::Create("Asker")->Add<AskingForMore>()->folder = folder;
    CustomPlayerPrefs::SetInt("coins", 1, true);
    Run(1.5f);
    ASSERT_TRUE(IsStored("coins"));
    EXPECT_FALSE(IsStored("gems"));
    Run(1.5f);
    EXPECT_TRUE(IsStored("gems"));
}

TEST_F(PreferencesTest, DatesKeepTheirInstantAndSurviveDamage)
{
    constexpr int64_t summer = 638'566'000'001'234'567, winter = 638'400'000'000'000'000, fallback = 5;
    for (const int64_t date : {summer, winter})
    {
        CustomPlayerPrefs::SetDateTime("date", date);
        EXPECT_EQ(CustomPlayerPrefs::GetString("date").front(), '-');
        EXPECT_EQ(CustomPlayerPrefs::GetDateTime("date", fallback), date);
    }
    for (const char* text : {"", "yesterday", "12x", "99999999999999999999", "4611686018427387903"})
    {
        CustomPlayerPrefs::SetString("date", text);
        EXPECT_EQ(CustomPlayerPrefs::GetDateTime("date", fallback), fallback) << text;
    }
}

// ---- Touches ----

class TouchListener : public Component
{
public:
    void OnEnable() override
    {
        TouchManager::TouchBeganEvent += {this, &TouchListener::Began};
        TouchManager::TouchMoveEvent += {this, &TouchListener::Moved};
        TouchManager::TouchHoldEvent += {this, &TouchListener::Held};
        TouchManager::TouchEndedEvent += {this, &TouchListener::Ended};
    }
    std::string heard; // one letter per event; for the end also the touch's x

private:
    void Began(TouchInfo*) { heard += 'b'; }
    void Moved(TouchInfo*) { heard += 'm'; }
    void Held(TouchInfo*) { heard += 'h'; }
    void Ended(TouchInfo* touch) { heard += "e" + std::to_string(std::lround(touch->position.x)); }

    REFLECT(TouchListener)
};

TEST_F(CoreTest, MatchesUnlockModes)
{
    StatisticsManager* statistics = StatisticsManager::Instance();
    struct
    {
        int32_t matches, loses, againstHumans, wins;
        std::vector<GameType> unlocked; // in addition to the modes of the earlier cases
    } cases[] = {
        {8, 2, 0, 6, {}},   {16, 2, 0, 14, {GameType::BirdsHunt, GameType::AppleShoot}},
        {21, 2, 5, 14, {}}, {22, 2, 5, 15, {GameType::VSHuman, GameType::Tournament}},
        {0, 0, 0, 0, {}}, // modes are never locked again
    };
    auto expected = static_cast<int32_t>(GameType::VSComputer);
    for (const auto& [matches, loses, againstHumans, wins, unlocked] : cases)
    {
        statistics->SetLosesCount(loses);
        statistics->SetMatchesCountVSHuman(againstHumans);
        statistics->SetWinsCount(wins);
        statistics->SetMathesCount(matches);
        for (const GameType mode : unlocked)
            expected |= static_cast<int32_t>(mode);
        EXPECT_EQ(static_cast<int32_t>(statistics->UnlockedGameTypes()), expected) << matches;
    }
}

TEST_F(CoreTest, OnePointerIsFollowed)
{
    using enum TouchPhase;
    struct Step
    {
        int32_t finger; // -1: the mouse
        TouchPhase phase;
        float x;
    };
    struct
    {
        const char* name;
        std::vector<std::vector<Step>> frames;
        const char* heard;
    } cases[] = {
        {"a finger", {{{5, Began, 10}}, {{5, Moved, 20}}, {}, {{5, Ended, 30}}, {}}, "bmhe30"},
        {"a second finger",
         {{{5, Began, 10}}, {{6, Began, 50}}, {{5, Ended, 10}}, {{6, Moved, 60}}, {{6, Ended, 60}}},
         "bhe10"},
        {"a cancelled finger", {{{5, Began, 10}}, {{5, Canceled, 10}}, {}}, "bhe10"},
        {"a click", {{{-1, Began, 10}}, {{-1, Ended, 10}}, {}}, "bhe10"},
        {"the mouse, dragged",
         {{{-1, Began, 10}}, {{-1, Moved, 30}}, {{-1, Moved, 100}}, {{-1, Ended, 90}}},
         "bhhme90"},
        {"a finger while the mouse is down",
         {{{-1, Began, 10}}, {{5, Began, 50}}, {{-1, Ended, 10}}, {{5, Ended, 50}}},
         "bhhe10"},
    };
    for (const auto& [name, frames, heard] : cases)
    {
        const Ref<TouchListener> listener = SceneObject::Create("Listener")->Add<TouchListener>();
        for (const auto& frame : frames)
        {
            for (const auto& [finger, phase, x] : frame)
                if (finger >= 0)
                    Input::AddTouch(finger, phase, {x, 0});
                else
                {
                    Input::MoveMouse({x, 0});
                    if (phase != Moved)
                        Input::AddMouseButton(0, phase == Began);
                }
            Advance();
            TouchManager::UpdateTouches();
        }
        EXPECT_EQ(listener->heard, heard) << name;
        listener->Owner()->Destroy();
        Input::Reset();
        TouchManager::UpdateTouches();
    }
}

TEST_F(CoreTest, AFingerThatWentToTheInterfaceDuringAPauseIsNotFollowed)
{
    const auto touch = [](TouchPhase phase, float x) {
        Input::AddTouch(5, phase, {x, 0});
        Advance();
    };
    const Ref<TouchListener> listener = SceneObject::Create("Listener")->Add<TouchListener>();
    touch(TouchPhase::Began, 10);
    TouchManager::UpdateTouches();

    touch(TouchPhase::Ended, 10); // during a pause, in which UpdateTouches() isn't called
    touch(TouchPhase::Began, 50);
    Input::Take(5);
    touch(TouchPhase::Ended, 50); // on the button that ends the pause
    TouchManager::UpdateTouches();
    Advance();
    TouchManager::UpdateTouches();
    EXPECT_EQ(listener->heard, "be10");
    listener->Owner()->Destroy();
}

TEST_F(CoreTest, ATapStaysNearItsStart)
{
    struct
    {
        float dpi, distance;
        bool isTap;
    } cases[] = {{0, 31, true}, {0, 33, false}, {320, 63, true}, {320, 65, false}};
    for (const auto& [dpi, distance, isTap] : cases)
    {
        Screen::SetDpi(dpi);
        TouchInfo touch({});
        touch.UpdatePosition({distance, 0});
        EXPECT_EQ(touch.IsTap(), isTap) << distance << " pixels at " << dpi << " dpi";
    }
    Screen::SetDpi(0);
}
