/*
 * Checks curves, random numbers and angles against values worked out by hand. The curve test asks
 * for times before, between and after the keys, the random tests draw from fixed seeds so that
 * they repeat, and the last one takes turns across 0 degrees.
 */
#include "engine/Curve.h"
#include "engine/Random.h"

#include <gtest/gtest.h>

TEST(Curve, KeepsItsEndsOutsideItsKeys)
{
    // At 1.5 a quarter of the time has passed, and 3 * 0.25^2 - 2 * 0.25^3 = 0.15625 of the rise
    // of 10 gives 11.5625.
    const Curve ease = Curve::EaseInOut(1, 10, 3, 20);
    const struct
    {
        float time, value;
    } cases[] = {{0, 10}, {1, 10}, {1.5f, 11.5625f}, {2, 15}, {3, 20}, {9, 20}};
    for (const auto& [time, value] : cases)
        EXPECT_FLOAT_EQ(ease.Evaluate(time), value) << time;
    EXPECT_FLOAT_EQ(Curve::Linear(0, 0, 2, 4).Evaluate(0.5f), 1);
    EXPECT_EQ(Curve().Evaluate(1), 0);

    const Curve step({{2, 5}, {1, 0}, {1, 3}}); // unsorted, and a jump at 1
    EXPECT_EQ(step.Evaluate(0.99f), 0);
    EXPECT_EQ(step.Evaluate(1), 3);
    EXPECT_EQ(step.Evaluate(2), 5);
}

TEST(Random, StaysInItsRangesAndReachesTheirEnds)
{
    Random random(7);
    bool hasLow = false, hasHigh = false;
    int counts[3] = {};
    for (int i = 0; i < 30000; ++i)
    {
        const int32_t number = random.IntInclusive(-1, 1);
        ASSERT_TRUE(number >= -1 && number <= 1);
        hasLow |= number == -1;
        hasHigh |= number == 1;
        ++counts[random.Int(0, 3)];
        const float real = random.Range(0.1f, 0.3f);
        ASSERT_TRUE(real >= 0.1f && real <= 0.3f);
        ASSERT_LT(random.Unit(), 1);
    }
    EXPECT_TRUE(hasLow && hasHigh);
    // The standard deviation of each count is about 82, so 400 leaves room for nearly five.
    for (const int count : counts)
        EXPECT_NEAR(count, 10000, 400);
    EXPECT_EQ(random.Int(4, 4), 4);
    EXPECT_EQ(random.IntInclusive(INT32_MAX, INT32_MAX), INT32_MAX);
}

TEST(Random, SameSeedSameNumbers)
{
    Random a(5), b(5), other(6);
    EXPECT_EQ(a.Next(), b.Next());
    EXPECT_NE(a.Next(), other.Next());
}

TEST(Maths, AnglesTurnTheShorterWay)
{
    const struct
    {
        // A half turn is reported as positive, whichever sign the target has.
        float from, to, turn;
    } cases[] = {{350, 10, 20}, {10, 350, -20}, {0, 180, 180}, {0, -180, 180}, {720, 90, 90}};
    for (const auto& [from, to, turn] : cases)
        EXPECT_FLOAT_EQ(DeltaAngle(from, to), turn) << from << " to " << to;

    const Quaternion half = Slerp(Quaternion::AboutZ(350), Quaternion::AboutZ(10), 0.25f);
    EXPECT_NEAR(half.ToEuler().z, 355, 0.01f);
}
