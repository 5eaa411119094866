#include <cstdio>
#include <filesystem>
#include <gtest/gtest.h>
#include <string>

struct Result
{
    std::string report;
    int status;
};

// By the program beside the tests, which plays through touches: so many duels, or what else it is asked for.
static Result Soak(const std::string& question)
{
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "soak";
    FILE* output = popen((program.string() + " " + question).c_str(), "r");
    Result result{};
    for (int letter; (letter = std::fgetc(output)) != EOF;)
        result.report += static_cast<char>(letter);
    result.status = pclose(output);
    return result;
}

static void ExpectNoFault(const std::string& question)
{
    const Result result = Soak(question);
    EXPECT_EQ(result.status, 0) << result.report;
}

TEST(SoakTest, DuelsEndWithoutAFault) { ExpectNoFault("60"); }

TEST(SoakTest, TheSameSeedAndTouchesGiveTheSameMatchInEveryProcess)
{
    const auto hash = [] {
        const std::string report = Soak("3").report;
        return report.substr(report.find("\nhash"));
    };
    EXPECT_EQ(hash(), hash());
}

TEST(SoakTest, MatchesOfAllModesLeaveNothingBehind) { ExpectNoFault("memory 3"); }

TEST(SoakTest, NoTurnOfAnyModeStandsStill) { ExpectNoFault("turns 20"); }

TEST(SoakTest, TouchesLeadToEveryScreenAndPopup) { ExpectNoFault("ways 1"); }

TEST(SoakTest, TwoDevicesSeeTheSameMatchOverABadLine) { ExpectNoFault("online 20 4"); }

TEST(SoakTest, AnOpponentWhoSendsNonsenseDoesNoHarm) { ExpectNoFault("online 10 5"); }

TEST(SoakTest, TwoDevicesMeetThroughTheService) { ExpectNoFault("service 1"); }

TEST(SoakTest, ADeviceThatIsLostIsMissedAndNobodyGetsStuck) { ExpectNoFault("losses 24"); }
