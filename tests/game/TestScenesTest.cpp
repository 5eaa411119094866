#include "session/TestScenes.h"
#include "DebugButtons.h"
#include "OtherSide.h"
#include "TestDuel.h"
#include "engine/Files.h"
#include "engine/Lines.h"
#include "engine/SoundSource.h"
#include "platform/publisher/PublisherKeys.h"
#include "render/MaskBase.h"
#include "render/MaskManager.h"
#include "session/GameManager.h"
#include "session/TestPanels.h"

// Tests the components that only developers put into a scene.
class TestScenesTest : public GameTest
{
protected:
    void TearDown() override
    {
        GameTest::TearDown();
        *PublisherKeys::Instance() = {};
    }

    OtherSide device;
};

TEST_F(TestScenesTest, EachButtonReachesItsService)
{
    PublisherKeys::Instance()->attributionAppToken = "token";
    ASSERT_NO_FATAL_FAILURE(StartInMenu());
    GUIScreenManager::Instance()->Owner()->SetActive(false); // so that taps press only the debug buttons
    SceneObject* panels = SceneObject::Create("Panels");
    panels->Add<DebugOverlay>();
    panels->Add<TestAdNetworks>();
    panels->Add<TestAttribution>();
    panels->Add<TestPublisherScreens>();
    for (const char* question : {"NxSupersonicIsVideoAvailable", "NxSupersonicIsInterstitialAvailable",
                                 "NxApplovinIsVideoReady", "NxApplovinIsInterstitialReady"})
        device.answers[question] = true;

    const std::pair<const char*, const char*> cases[] = {{"Init AppLovin", "NxApplovinInit("},
                                                         {"Init Tapdaq", "NxTapdaqInit("},
                                                         {"SV", "NxSupersonicShowVideoAd("},
                                                         {"SI", "NxSupersonicShowInterstitial("},
                                                         {"AV", "NxApplovinShowVideo("},
                                                         {"AI", "NxApplovinShowInterstitial("},
                                                         {"TI", "NxTapdaqShowInterstitial("},
                                                         {"Login", "attribution.TrackEvent('p3vna8')"},
                                                         {"Video viewed", "attribution.TrackEvent('u8bnt5')"},
                                                         {"Two wins", "attribution.TrackEvent('f4ntw2')"},
                                                         {"Company info", "cvcompanyinfo.DisplayCorporateInfo("},
                                                         {"More games", "cvcompanyinfo.DisplayMoreGamesPage("},
                                                         {"Rate", "cvrate.ShowRatePopup("}};
    for (const auto& [button, call] : cases)
    {
        device.TakeCalls();
        PressDebugButton(button);
        EXPECT_NE(device.TakeCalls().find(call), std::string::npos) << button;
    }
}

TEST_F(TestScenesTest, TheFifthTapOverTheMusicStartsTheGame)
{
    ASSERT_NO_FATAL_FAILURE(Start({.hasWindow = false}));
    const auto sourceOf = [](std::string_view file) {
        auto* source = SceneObject::Create("Source")->Add<SoundSource>();
        source->clip = std::make_shared<SoundClip>(Files::AssetPath(file));
        return Ref(source);
    };
    const Ref music = sourceOf("sounds/location_Space_1.ogg"), knock = sourceOf("sounds/hit_wood_1.ogg");
    auto* scene = SceneObject::Create("Scene")->Add<TestMusic>();
    scene->source = music;
    scene->test = knock;
    for (int32_t tap = 0; tap < 5; tap++)
    {
        knock->Stop();
        Input::AddTouch(1, TouchPhase::Began, {100, 100});
        Advance(2);
        EXPECT_TRUE(music->IsPlaying());
        EXPECT_FALSE(knock->IsPlaying() || GameManager::InstanceIfExist()) << "the finger is still down";
        Input::AddTouch(1, TouchPhase::Ended, {100, 100});
        Advance(2);
        EXPECT_TRUE(knock->IsPlaying());
    }
    EXPECT_TRUE(GameManager::InstanceIfExist());
}

TEST_F(TestScenesTest, PicturesTakeTurnsAndOnlyOneIsHeld)
{
    ASSERT_NO_FATAL_FAILURE(Start({.hasWindow = false}));
    const std::string wide = "loader.picture", tall = "loader-tall.picture";
    SceneObject::Create("Scene")->Add<TestImageShow>()->images = {wide, tall};
    for (const auto& [shown, next] : {std::pair{wide, tall}, {tall, wide}, {wide, tall}})
    {
        const std::weak_ptr<Texture> before = Texture::Load(shown), after = Texture::Load(next);
        PressDebugButton(shown);
        Texture::ForgetUnused();
        EXPECT_TRUE(before.expired()) << shown;
        EXPECT_FALSE(after.expired()) << next;
    }
}

TEST_F(TestScenesTest, ALineIsDrawnBetweenTwoPointsOfTheWindow)
{
    ASSERT_NO_FATAL_FAILURE(StartInMenu());
    SceneObject* object = SceneObject::Create("Line");
    object->SetLocalPosition({1, 2, -30});
    auto* gizmo = object->Add<LineGizmos>();
    gizmo->lineRenderer = object->Add<LineRenderer>();
    gizmo->StartLine({100, 200});
    gizmo->FinishLine({700, 500});
    const std::vector<Vector3>& points = gizmo->lineRenderer->points;
    ASSERT_EQ(points.size(), 2u);
    EXPECT_LT((points[0] - Vector3{100, 200, -30}).Length(), 0.01f);
    EXPECT_LT((points[1] - Vector3{700, 500, -30}).Length(), 0.01f);
}

TEST(TestScenes, EveryPartOfAFighterIsCutAndALineFindsTheFloorBelowHim)
{
    TestDuel duel;
    duel.AwaitAim();
    SceneObject* object = SceneObject::Create("Scene");
    const Vector3 overHead = duel.First().GetTransform()->Position() + Vector3{0, 350, 0};
    object->SetLocalPosition(overHead);
    object->Add<TestScene>()->chrs = {&duel.First()};
    auto* line = object->Add<LineRenderer>();
    object->Add<FloorTestHeight>()->rend = line;
    duel.Run(Seconds(0.1f));

    for (const Character* fighter : {&duel.First(), &duel.Second()})
    {
        const std::vector<MaskBase*> parts = fighter->MasksManager()->CurrentMasks();
        ASSERT_FALSE(parts.empty());
        for (const MaskBase* part : parts)
        {
            const Decal* mark = part->Owner()->GetInChildren<Decal>();
            EXPECT_EQ(mark && mark->IsCut(), fighter == &duel.First()) << part->SlotName();
        }
    }
    ASSERT_EQ(line->points.size(), 2u);
    EXPECT_EQ(line->points[0], overHead);
    EXPECT_EQ(line->points[1].x, overHead.x);
    EXPECT_NEAR(line->points[1].y, duel.First().GetTransform()->Position().y, 20) << "where he stands";
}
