#include "OwnAssetsTest.h"
#include "engine/Files.h"
#include "engine/FrameLoop.h"
#include "engine/Table.h"
#include "session/StartGame.h"

#include <filesystem>

// An asset folder whose table of contents lists two files of 5 bytes.
class DamagedFilesTest : public OwnAssetsTest
{
protected:
    void SetUp() override
    {
        OwnAssetsTest::SetUp();
        Write("contents.txt", "5 a picture.png\n5 hit.ogg\n");
        Write("a picture.png", "whole");
        Write("hit.ogg", "whole");
    }
};

TEST_F(DamagedFilesTest, AreFoundByTheirLength)
{
    EXPECT_TRUE(Files::DamagedAssets().empty());
    Write("a picture.png", "cut");
    std::filesystem::remove(folder + "/hit.ogg");
    EXPECT_EQ(Files::DamagedAssets(), (std::vector<std::string>{"a picture.png", "hit.ogg"}));
}

TEST_F(DamagedFilesTest, EndTheGameWithTheRemedy)
{
    Write("a picture.png", "cut");
    try
    {
        StartGame();
        FAIL() << "it started";
    }
    catch (const std::exception& error)
    {
        EXPECT_NE(std::string_view(error.what()).find("./play"), std::string_view::npos);
    }
    EXPECT_FALSE(FrameLoop::Advance(0.1f));
}

struct DamagedRow
{
    int32_t speed = 0;
    REFLECT(DamagedRow, speed)
};

TEST_F(DamagedFilesTest, ATableThatIsSavedWithAMistakeKeepsItsOldRows)
{
    const auto speed = [] { return Table<DamagedRow>::Get("speeds.json").front().speed; };
    const auto save = [this](const char* content, int seconds) {
        Write("tables/speeds.json", content);
        const std::filesystem::path path = folder + "/tables/speeds.json";
        std::filesystem::last_write_time(path, std::filesystem::last_write_time(path) + std::chrono::seconds(seconds));
        TableReader::NoticeSavedFiles();
    };
    EXPECT_THROW(speed(), std::runtime_error); // the file doesn't exist yet
    save(R"([{"speed": 3}])", 1);
    EXPECT_EQ(speed(), 3);
    save(R"([{"speed": 4)", 2);
    EXPECT_EQ(speed(), 3);
    save(R"([{"speed": 5}])", 3);
    EXPECT_EQ(speed(), 5);
}
