#include <cstdio>
#include <filesystem>
#include <gtest/gtest.h>
#include <string>

struct Result
{
    std::string report;
    int status;
};

// Whole duels against the computer, played through touches by the program beside the tests.
static Result PlayDuels(int count)
{
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "soak";
    FILE* output = popen((program.string() + " " + std::to_string(count)).c_str(), "r");
    Result result{};
    for (int letter; (letter = std::fgetc(output)) != EOF;)
        result.report += static_cast<char>(letter);
    result.status = pclose(output);
    return result;
}

TEST(SoakTest, DuelsEndWithoutAFault)
{
    const Result result = PlayDuels(60);
    EXPECT_EQ(result.status, 0) << result.report;
}

TEST(SoakTest, TheSameSeedAndTouchesGiveTheSameMatchInEveryProcess)
{
    const auto hash = [] {
        const std::string report = PlayDuels(3).report;
        return report.substr(report.find("\nhash"));
    };
    EXPECT_EQ(hash(), hash());
}
