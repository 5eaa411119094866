#include "Command.h"

#include <gtest/gtest.h>
#include <string>

// Runs the program "soak", which plays the game by itself, and returns its report. The arguments say what it checks; a
// number alone is a number of duels.
static std::string ExpectNoFault(const std::string& question)
{
    Command soak(Command::Built("soak") + " " + question);
    EXPECT_EQ(soak.AwaitEnd(), 0) << soak.Output();
    return soak.Output();
}

TEST(SoakTest, DuelsEndWithoutAFault) { ExpectNoFault("60"); }

TEST(SoakTest, TheSameSeedAndTouchesGiveTheSameMatchInEveryProcess)
{
    const auto hash = [] {
        const std::string report = ExpectNoFault("3");
        return report.substr(report.find("\nhash"));
    };
    EXPECT_EQ(hash(), hash());
}

TEST(SoakTest, MatchesOfAllModesLeaveNothingBehind) { ExpectNoFault("memory 3"); }

TEST(SoakTest, NoTurnOfAnyModeStandsStill) { ExpectNoFault("turns 20"); }

TEST(SoakTest, TheSceneOfEveryWeaponEndsItsMatchWithoutAFault) { ExpectNoFault("scenes 84"); }

TEST(SoakTest, TouchesLeadToEveryScreenAndPopup) { ExpectNoFault("ways 1"); }

TEST(SoakTest, TwoDevicesSeeTheSameMatchOverABadLine) { ExpectNoFault("online 20 4"); }

TEST(SoakTest, AnOpponentWhoSendsNonsenseDoesNoHarm) { ExpectNoFault("online 10 5"); }

TEST(SoakTest, TwoDevicesMeetThroughTheService) { ExpectNoFault("service 1"); }

TEST(SoakTest, ADeviceThatIsLostIsMissedAndNobodyGetsStuck) { ExpectNoFault("losses 24"); }
