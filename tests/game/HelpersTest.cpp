#include "core/ArrayExtention.h"
#include "core/BundlePrefix.h"
#include "core/DeviceInfo.h"
#include "core/NumberTexts.h"
#include "core/Polynomials.h"
#include "core/ProjectBuildDefines.h"
#include "core/StackRandomizer.h"
#include "core/TransformExtension.h"

#include <algorithm>
#include <gtest/gtest.h>

TEST(NumberTexts, AreShort)
{
    for (const auto& [text, shortForm] : {std::pair{"999", "999"},
                                          {"1050", "1k"},
                                          {"x1500", "x1.5k"},
                                          {"12345 or 7", "12.3k or 7"},
                                          {"123456", "123k"},
                                          {"1234567", "1.2M"},
                                          {"1234567890", "1234M"}})
        EXPECT_EQ(StringExtension::GetShortNumberForm(text), shortForm);
    for (const auto& [value, text] :
         {std::pair{999.9f, "999"}, {1500.0f, "1.5K"}, {250000.0f, "250K"}, {2500000.0f, "2.5M"}})
        EXPECT_EQ(FloatExtension::GetShortNumberValue(value), text);
    for (const auto& [number, rounded] : {std::pair{10, 10}, {11, 10}, {14, 10}, {15, 20}})
        EXPECT_EQ(IntExtension::RoundInt(number), rounded);

    constexpr int64_t second = 10'000'000, hour = 3600 * second;
    EXPECT_EQ(TimeSpanExtension::ToHHMMSS(26 * hour + 184 * second), "02:03:04");
    EXPECT_EQ(TimeSpanExtension::ToHHMMSS(-second), "00:00:00");
}

TEST(Lists, KeepWhatCannotBeChanged)
{
    std::vector<int32_t> list{1, 2, 3, 4, 5};
    for (const int32_t outside : {-1, 5})
        ArrayHelper::DeleteArrayElement(list, outside);
    ArrayExtention::EnsureLength(list, 3, true);
    EXPECT_EQ(list.size(), 5u);
    ArrayHelper::DeleteArrayElement(list, 1);
    EXPECT_EQ(list, (std::vector<int32_t>{1, 3, 4, 5}));
    EXPECT_EQ(ArrayExtention::Diff(list, {5, 6, 1}), (std::vector<int32_t>{3, 4, 6}));
    ArrayExtention::EnsureLength(list, 3);
    EXPECT_EQ(list, std::vector<int32_t>(3));
}

TEST(StackRandomizer, RepeatsNoneOfTheLast)
{
    StackRandomizer randomizer(3, 5); // 5 is reduced to 2, so that one of the 3 numbers is left to draw
    int32_t last = -1, lastButOne = -1;
    for (int i = 0; i < 100; i++)
    {
        const int32_t drawn = randomizer.GetRandomIndex();
        EXPECT_TRUE(drawn != last && drawn != lastButOne);
        lastButOne = std::exchange(last, drawn);
    }
}

TEST(Polynomials, HaveTheirRoots)
{
    struct
    {
        std::array<float, 4> cubic;
        std::vector<float> roots;
    } cases[] = {{{1, -6, 11, -6}, {1, 2, 3}}, {{2, 0, 0, -16}, {2}}, {{1, 0, -3, -2}, {-1, 2}}};
    for (const auto& [cubic, roots] : cases)
    {
        std::vector<float> found = CubicFunction::Solutions(cubic[0], cubic[1], cubic[2], cubic[3]);
        std::sort(found.begin(), found.end());
        ASSERT_EQ(found.size(), roots.size());
        for (size_t i = 0; i < roots.size(); i++)
            EXPECT_NEAR(found[i], roots[i], 1e-4f);
    }

    std::array<float, 4> quartic = QuadraticFunction::Solutions(1, -11, 41, -61, 30); // its roots are 1, 2, 3 and 5
    for (const float root : quartic)
        EXPECT_NEAR((root - 1) * (root - 2) * (root - 3) * (root - 5), 0, 1e-2f);
    quartic = QuadraticFunction::Solutions(1, 0, -5, 0, 4); // without odd powers
    for (const float root : quartic)
        EXPECT_NEAR(root * root * root * root - 5 * root * root + 4, 0, 1e-3f);
}

TEST(Rounding, SendsHalvesToEvenMultiples)
{
    struct
    {
        float x, step, rounded;
    } cases[] = {{0.5f, 1, 0}, {1.5f, 1, 2}, {-2.5f, 1, -2}, {3.5f, 1, 4}, {0.26f, 0.5f, 0.5f}};
    for (const auto& [x, step, rounded] : cases)
        EXPECT_EQ(AnimationCurveExtention::RoundTo(x, step), rounded) << x;
}

TEST(DeviceInfo, IsHighOnlyWithEverything)
{
    EXPECT_EQ(DeviceInfo::ClassOf(1400, 1000, 4), PerformanceClass::High);
    for (const auto& [megahertz, megabytes, cores] : {std::tuple{1399, 1000, 4}, {1400, 999, 4}, {1400, 1000, 3}})
        EXPECT_EQ(DeviceInfo::ClassOf(megahertz, megabytes, cores), PerformanceClass::TooLow);
}

TEST(BundlePrefix, NeedsTwoDots)
{
    for (const auto& [identifier, company, app] : {std::tuple{"a.b.c.d", "a.b", "c.d"}, {"a.b", "", ""}, {"", "", ""}})
    {
        EXPECT_EQ(BundlePrefix::CompanyPart(identifier), company);
        EXPECT_EQ(BundlePrefix::AppPart(identifier), app);
    }
    EXPECT_NE(ProjectBuildDefines::BundleNameToPathName("dynassets"), "");
    EXPECT_EQ(ProjectBuildDefines::BundleNameToPathName("game"), "");
}
