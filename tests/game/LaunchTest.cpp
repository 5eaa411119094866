#include "GameTest.h"
#include "screens/TutorialManager.h"
#include "ui/GUIScreenManager.h"

class LaunchTest : public GameTest
{
};

TEST_F(LaunchTest, TheFirstPictureGivesWayToTheMenu)
{
    Log::SetQuiet(true);
    TutorialManager::AreLessonsOn = false;
    ASSERT_TRUE(FrameLoop::Start({.hasWindow = false, .seed = 1}));
    LaunchGame();
    Run(0.4f);
    EXPECT_FALSE(GUIScreenManager::InstanceIfExist());
    Run(1);
    ASSERT_TRUE(GUIScreenManager::InstanceIfExist());
    EXPECT_EQ(GUIScreenManager::Instance()->ActiveScreen(), GUIScreenType::Main);
}
