#include "GameTest.h"
#include "LocalServer.h"
#include "duel/CameraController.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Camera.h"
#include "engine/Files.h"
#include "platform/NativeShortcut.h"
#include "platform/SimulatedPlatform.h"
#include "platform/native_ads/NativeADUGUI.h"
#include "session/GameManager.h"

// The ads come from a simulated platform, and their pictures from a local server.
class BillboardTest : public GameTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 3}));
        Run(0.1f);
    }

    static std::string Picture(const std::string& name) { return *Files::ReadText(Files::AssetPath("ads/" + name)); }
    static SimulatedPlatform& Store() { return *JSWrapper::inst()->Owner()->Get<SimulatedPlatform>(); }

    void Advertise(const std::vector<NativeADData>& ads)
    {
        Store().nativeADs = ads;
        Store().nativeADPictures = server.Address();
        JSWrapper::inst()->ConfigList[static_cast<size_t>(JSWrapper::inst()->Platform)]["native"] = "unit";
        JSWrapper::inst()->CreateNativeADs();
    }
    // Waits in real time, since the server answers in real time too.
    static bool Await(const std::function<bool()>& isDone)
    {
        for (int32_t frame = 0; frame < 5000 && !isDone(); frame++)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Run(0.001f);
        }
        return isDone();
    }
    static const NativeAD* FirstAd()
    {
        const NativeADSet* set = JSWrapper::inst()->NativeADSetFromInGameID("native");
        return set && !set->NativeADs().empty() ? set->NativeADs().front().Get() : nullptr;
    }
    static bool IsFinished() { return FirstAd() && FirstAd()->IsFinished; }

    static SceneObject* Board()
    {
        const auto* panel = LevelsManager::Instance()->CurrentLevel()->Owner()->GetInChildren<NativeADUGUI>(true);
        return panel ? panel->Owner()->FindChild("ADContent") : nullptr;
    }

    static void TapOn(std::string_view part)
    {
        const Camera* camera = LevelsManager::Instance()->CurrentLevel()->GetCameraController()->CachedCamera();
        TapAt(camera->WorldToScreen(Board()->FindChild(part)->Position()));
    }

    LocalServer server{{{"picture.png", Picture("pillows.png")},
                        {"logo.png", Picture("pillows-logo.png")},
                        {"text.png", "no picture"}}};
};

TEST_F(BillboardTest, NothingStandsInAMatchWithoutAnAd)
{
    EnterMatch();
    EXPECT_FALSE(Board());
}

TEST_F(BillboardTest, WhatCannotBeHadIsLeftOut)
{
    Advertise({{.icon = "missing.png", .imgUrlList = {"text.png", "picture.png", "silence"}, .logoUrl = "logo.png"}});
    ASSERT_TRUE(Await([] { return FirstAd() && !FirstAd()->ImageTextures.empty(); }));
    EXPECT_FALSE(FirstAd()->IsFinished) << "one is still awaited";
    Run(10.1f);
    ASSERT_TRUE(IsFinished());
    EXPECT_FALSE(FirstAd()->IconTexture);
    EXPECT_TRUE(FirstAd()->LogoTexture);
    EXPECT_EQ(FirstAd()->ImageTextures.size(), 1u);
}

TEST_F(BillboardTest, TheAdIsThereFromTheStartAndGoesWhenClosed)
{
    Advertise({{.title = "Soft landings", .imgUrlList = {"picture.png"}}});
    ASSERT_TRUE(Await(&IsFinished));
    const int requests = server.RequestCount();
    EnterMatch();
    ASSERT_TRUE(Board());
    EXPECT_TRUE(Board()->IsActive());

    Run(3); // until the first turn has begun
    const auto* panel = Board()->GetInParents<NativeADUGUI>();
    TapOn("CloseButton"); // the button lies over the ad, which must not be clicked too
    EXPECT_FALSE(Board()->IsActive());
    Run(panel->SecondsShowAfterHide + 0.1f);
    EXPECT_TRUE(Board()->IsActive());
    TapOn("Face"); // clicks the ad
    EXPECT_FALSE(Board()->IsActive());
    Run(10);
    EXPECT_EQ(server.RequestCount(), requests) << "nothing is loaded in a match";

    GameManager::Instance()->StopGame();
    EXPECT_TRUE(Await([&] { return server.RequestCount() > requests; }));
}

TEST_F(BillboardTest, AShortcutIsOfferedWhileThereIsNone)
{
    auto* shortcut = SceneObject::Create("Shortcut")->Add<NativeShortcut>();
    shortcut->Content = SceneObject::Create("Offer");
    for (const auto& [answer, isOffered] : {std::pair{"1", false}, {"0", true}, {"no number", true}})
    {
        JSWrapper::inst()->ReceiveMessage("OnShortcutChecked", answer);
        EXPECT_EQ(shortcut->Content->IsActive(), isOffered) << answer;
    }
}
