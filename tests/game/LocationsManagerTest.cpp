#include "duel/LocationsManager.h"
#include "EngineTest.h"
#include "duel/LocationLayer.h"
#include "duel/LocationWavesLayer.h"
#include "engine/FrameLoop.h"
#include "engine/PreferencesStore.h"
#include "engine/Sprite.h"

#include <set>

class LocationsManagerTest : public EngineTest
{
protected:
    void SetUp() override
    {
        EngineTest::SetUp();
        PreferencesStore::SetInt("matches_count", 10);
        PreferencesStore::SetInt("TotalSeesionCount", 2);
        manager = SceneObject::Create("LocationsManager")->Add<LocationsManager>();
    }

    LocationType NextMatch()
    {
        const LocationType announced = manager->CurrentLocation();
        Location* location = manager->GetLocation();
        EXPECT_EQ(location->Type(), announced);
        location->Owner()->Destroy();
        return announced;
    }

    Ref<LocationsManager> manager;
};

TEST_F(LocationsManagerTest, TheFirstLaunchShowsEachOnceBeforeAnyAgain)
{
    PreferencesStore::SetInt("TotalSeesionCount", 1);
    manager->Init();
    for (int round = 0; round < 4; round++)
    {
        std::set<LocationType> seen;
        for (int match = 0; match < 5; match++)
            seen.insert(NextMatch());
        EXPECT_EQ(seen.size(), 5u);
    }
}

TEST_F(LocationsManagerTest, LaterNoneComesBackWithinTwoMatches)
{
    manager->Init();
    LocationType last{}, beforeLast{};
    for (int match = 0; match < 60; match++)
    {
        const LocationType now = NextMatch();
        EXPECT_NE(now, last);
        EXPECT_NE(now, beforeLast);
        beforeLast = last;
        last = now;
    }
}

TEST_F(LocationsManagerTest, AnUpdateShowsItsForcedLocationsOnce)
{
    manager->forcedLocations = {
        {LocationType::City, 2}, {LocationType::None, 3}, {LocationType::Space, 1}, {LocationType::Desert, 0}};
    manager->Init();
    EXPECT_EQ(NextMatch(), LocationType::City);
    EXPECT_EQ(NextMatch(), LocationType::Space);
    EXPECT_FALSE(manager->IsForcedLocationsShowed());
    EXPECT_EQ(NextMatch(), LocationType::City);
    EXPECT_TRUE(manager->IsForcedLocationsShowed());

    manager->Init(); // the next launch of the same version
    EXPECT_TRUE(manager->IsForcedLocationsShowed());
}

TEST_F(LocationsManagerTest, NewcomersDontSeeForcedLocationsUnlessAllAreForced)
{
    PreferencesStore::SetInt("matches_count", 2);
    manager->matchesWithoutForcedLocationsForNewUsers = 5;
    manager->forcedLocations = {{LocationType::City, 2}, {LocationType::Space, 1}, {LocationType::Desert, 1}};
    manager->Init();
    for (int match = 0; match < 40; match++)
    {
        Location* location = manager->GetLocation();
        EXPECT_TRUE(location->Type() == LocationType::Brooklyn || location->Type() == LocationType::Cemetry);
        location->Owner()->Destroy();
    }

    manager->forcedLocations.push_back({LocationType::Brooklyn, 1});
    manager->forcedLocations.push_back({LocationType::Cemetry, 1});
    manager->Init();
    EXPECT_TRUE(manager->GetLocation());
}

TEST(LocationLayer, PartsStandSideBySideAroundTheMiddle)
{
    ASSERT_TRUE(FrameLoop::Start({.hasWindow = false}));
    SceneObject* part = SceneObject::CreateTemplate("Part");
    part->Add<Sprite>()->size = {100, 20};
    part->Get<Sprite>()->SetPicture("locations/Desert", "Desert/soil-0");

    struct
    {
        float width;
        std::vector<float> places;
    } cases[] = {{300, {-100, 0, 100}}, {320, {-150, -50, 50, 150}}, {10, {0}}};
    for (const auto& [width, places] : cases)
    {
        auto* layer = SceneObject::Create("Layer")->Add<LocationLayer>();
        layer->layerPrefab = part;
        layer->Init(width, 600);
        ASSERT_EQ(layer->GetTransform()->ChildCount(), places.size());
        for (size_t i = 0; i < places.size(); i++)
            EXPECT_NEAR(layer->GetTransform()->Child(i)->LocalPosition().x, places[i], 0.01f);
    }
    FrameLoop::Stop();
}

TEST(LocationLayer, WavesJumpBackByOnePicture)
{
    ASSERT_TRUE(FrameLoop::Start({.hasWindow = false}));
    for (const float direction : {-1.0f, 1.0f})
    {
        auto* waves = SceneObject::Create("Waves")->Add<LocationWavesLayer>();
        for (Ref<Sprite>* strip : {&waves->wavesFrontPart, &waves->wavesTiled})
        {
            *strip = SceneObject::Create("Strip", waves->GetTransform())->Add<Sprite>();
            (*strip)->SetPicture("locations/Desert", "Desert/soil-0");
        }
        const float length = waves->wavesFrontPart->Region()->size.x;
        waves->wavesSpeed = {direction * length, 0}; // one picture's width per second
        waves->Init(1000, 600);
        for (const float moved : {0.375f, 0.75f, 0.125f, 0.5f})
        {
            waves->UpdateLayer(0.375f);
            for (const Sprite* strip : {waves->wavesFrontPart, waves->wavesTiled})
            {
                EXPECT_NEAR(strip->Owner()->LocalPosition().x, -500 + direction * moved * length, 0.01f);
                EXPECT_EQ(strip->LocalBounds().Size().x, 1000);
            }
        }
    }
    FrameLoop::Stop();
}
