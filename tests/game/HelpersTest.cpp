#include "core/NumberTexts.h"
#include "core/StackRandomizer.h"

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

TEST(StackRandomizer, RepeatsNoneOfTheLast)
{
    StackRandomizer randomizer(3, 5); // as many as leave one to draw
    int32_t last = -1, lastButOne = -1;
    for (int i = 0; i < 100; i++)
    {
        const int32_t drawn = randomizer.GetRandomIndex();
        EXPECT_TRUE(drawn != last && drawn != lastButOne);
        lastButOne = std::exchange(last, drawn);
    }
}
