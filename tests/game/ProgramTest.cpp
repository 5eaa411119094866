#include "Command.h"
#include "engine/PreferencesStore.h"

#include <gtest/gtest.h>
#include <unistd.h>

// Runs the program itself, as if for the first time, on a virtual display and without sound.
class ProgramTest : public testing::Test
{
protected:
    void SetUp() override
    {
        while (const auto line = display.ReadLine())
            if (!line->empty() && line->find_first_not_of("0123456789") == line->npos)
            {
                displayNumber = *line;
                return;
            }
        FAIL() << "there is no display: " << display.Output();
    }
    void TearDown() override
    {
        PreferencesStore::Close();
        std::filesystem::remove_all(folder);
    }

    // Runs the program until its log contains these events, then ends it with the signal.
    void ExpectACleanRun(const std::string& arguments, std::initializer_list<const char*> events, int signal) const
    {
        Command game(bounded + "env SDL_VIDEODRIVER=x11 DISPLAY=:" + displayNumber + " ALSOFT_DRIVERS=null" +
                     " XDG_DATA_HOME='" + folder + "' " + Command::Built("overarm") + " " + arguments);
        const auto hasTold = [&game](const char* text) { return game.Output().find(text) != std::string::npos; };
        const auto hasComplained = [&] { return hasTold("warning: ") || hasTold("error: "); };
        for (const char* event : events)
            while (!hasTold(event) && !hasComplained())
                ASSERT_TRUE(game.ReadLine()) << "it has ended before " << event << ":\n" << game.Output();

        EXPECT_EQ(game.End(signal), 0) << game.Output();
        EXPECT_FALSE(hasComplained()) << game.Output();
        ASSERT_TRUE(PreferencesStore::Open(folder + "/overarm"));
        EXPECT_EQ(PreferencesStore::GetInt("TotalSeesionCount"), 1);
        EXPECT_TRUE(PreferencesStore::HasKey("total_game_time")) << "which is stored as the game ends";
    }

    const std::string bounded = "timeout --foreground --kill-after 60 600 "; // ends a program after 600 s
    const std::string folder = std::filesystem::temp_directory_path() / ("program" + std::to_string(getpid()));
    Command display{bounded + "Xvfb -displayfd 1 -nolisten tcp -noreset"}; // prints its number once it is ready
    std::string displayNumber;
};

TEST_F(ProgramTest, ANewcomerComesToHisFirstLessonAndASignalKeepsHisProgress)
{
    ExpectACleanRun("", {"StartTutorialMatch", "enter_game_game"}, SIGINT);
}

// With --online, a new player skips the first lessons. The menu doesn't contact the service yet.
TEST_F(ProgramTest, OneWhoWantsToPlayOnlineComesToTheMenu)
{
    ExpectACleanRun("--online http://127.0.0.1:1", {"enter_game_lobby", "ShowBannerCall"}, SIGTERM);
}
