#include <cstdio>
#include <gtest/gtest.h>
#include <string>

TEST(ServiceTest, TheOnlineServicePassesItsOwnTests)
{
    FILE* output = popen("cd service && npm test 2>&1", "r");
    std::string report;
    for (int letter; (letter = std::fgetc(output)) != EOF;)
        report += static_cast<char>(letter);
    EXPECT_EQ(pclose(output), 0) << report;
}
