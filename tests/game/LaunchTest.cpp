#include "GameTest.h"
#include "engine/Scene.h"
#include "screens/TutorialManager.h"
#include "session/LaunchScene.h"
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
    for (int frame = 0; frame < 50; frame++) // each may take long
    {
        FrameLoop::Advance(Clock::fixedStep);
        const GUIScreenManager* screens = GUIScreenManager::InstanceIfExist();
        ASSERT_TRUE(!Scene::FindAll<LoadingWithProgress>().empty() || (screens && screens->CurrentActiveScreen()))
            << "nothing to see in frame " << frame;
    }
    EXPECT_TRUE(Scene::FindAll<LoadingWithProgress>().empty());
    ASSERT_TRUE(GUIScreenManager::InstanceIfExist());
    EXPECT_EQ(GUIScreenManager::Instance()->ActiveScreen(), GUIScreenType::Main);
}
