#include "engine/Clock.h"
#include "engine/FrameLoop.h"

#include <gtest/gtest.h>

#include <ctime>

TEST(Clock, ScaledTimeStandsStillAndUnscaledTimeGoesOn)
{
    FrameLoop::Start({.hasWindow = false});
    FrameLoop::Advance(0.02f);
    Clock::SetTimeScale(0);
    FrameLoop::Advance(0.02f);
    EXPECT_EQ(Clock::DeltaTime(), 0);
    EXPECT_NEAR(Clock::Time(), 0.02, 1e-6);
    EXPECT_NEAR(Clock::UnscaledTime(), 0.04, 1e-6);
    Clock::SetTimeScale(0.5f);
    FrameLoop::Advance(0.02f);
    EXPECT_NEAR(Clock::Time(), 0.03, 1e-6);
    FrameLoop::Stop();
}

TEST(Clock, DateIsTheMachinesUntilATestSetsIt)
{
    FrameLoop::Start({.hasWindow = false});
    constexpr int64_t ticksPerSecond = 10'000'000, firstOf1970 = 621'355'968'000'000'000;
    const int64_t machine = firstOf1970 + static_cast<int64_t>(std::time(nullptr)) * ticksPerSecond;
    EXPECT_NEAR(static_cast<double>(Clock::NowUtc() - machine), 0, 2.0 * ticksPerSecond);

    Clock::SetNow(firstOf1970);
    EXPECT_EQ(Clock::NowUtc(), firstOf1970);
    for (int i = 0; i < 50; ++i)
        FrameLoop::Advance(0.02f);
    EXPECT_NEAR(static_cast<double>(Clock::NowUtc() - firstOf1970), ticksPerSecond, 100);
    EXPECT_EQ(Clock::NowLocal(), Clock::NowUtc()) << "the same wherever the test runs";
    FrameLoop::Stop();
}
