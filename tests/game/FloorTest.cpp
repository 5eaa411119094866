#include "duel/Floor.h"
#include "GameTest.h"
#include "core/GameType.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "engine/FrameLoop.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/Template.h"
#include "progression/StatisticsManager.h"
#include "progression/TournamentManager.h"

class FloorTest : public EngineTest
{
protected:
    void SetUp() override
    {
        EngineTest::SetUp();
        location = Instantiate(Location::MakeTemplate(LocationType::Desert)->Get<Location>());
        floor = location->Owner()->Get<Floor>();
    }

    int32_t StepOf(const std::vector<Vector2>& profile, size_t i) const
    {
        return static_cast<int32_t>(profile[i].x - profile[i - 1].x);
    }

    Ref<Location> location;
    Ref<Floor> floor;
};

TEST_F(FloorTest, SurfaceChangesItsSectionAtTheSharesOfTheWidth)
{
    constexpr float w = 210, h = 140, justAfter = 0.01f;
    struct
    {
        FloorPartType type;
        float x, height; // from the piece's lower left corner
    } cases[] = {
        {FloorPartType::Straight, 0, h},
        {FloorPartType::Straight, 500, h},
        {FloorPartType::SkewRight, 60, h},
        {FloorPartType::SkewRight, 60 + justAfter, 150},
        {FloorPartType::SkewRight, 150, 60},
        {FloorPartType::SkewRight, 150 + justAfter, h / 3},
        {FloorPartType::SkewLeft, 60, h / 3},
        {FloorPartType::SkewLeft, 150, 150},
        {FloorPartType::SkewLeft, 150 + justAfter, h},
        {FloorPartType::SkewRightSmall, -30, h},
        {FloorPartType::SkewRightSmall, 70, h},
        {FloorPartType::SkewRightSmall, 105, 105},
        {FloorPartType::SkewRightSmall, 140 + justAfter, h / 2},
        {FloorPartType::SkewLeftSmall, 70, h / 2},
        {FloorPartType::SkewLeftSmall, 105, 105},
        {FloorPartType::SkewLeftSmall, 140 + justAfter, h},
    };
    for (const auto& [type, x, height] : cases)
    {
        Ground* piece = Instantiate(Ground::MakeTemplate(type, {w, h}, "locations/Desert", "Desert/Straight-0"));
        piece->GetTransform()->SetPosition({1000 + w / 2, 300});
        EXPECT_NEAR(piece->GroundPosition(1000 + x).y, 300 + height, 0.02f) << EnumName(type) << " at " << x;
    }
}

TEST_F(FloorTest, ProfilesKeepToTheirSettings)
{
    const FloorSettings cases[] = {
        {},
        {.maxHeight = 0, .minHeight = 0, .maxStraightParts = 3},
        {.maxHeight = 2, .minHeight = -2, .minStraightParts = 2, .maxStraightParts = 4},
        {.maxHeight = 3, .minHeight = 0, .minStraightParts = 3, .maxStraightParts = 3},
    };
    for (const FloorSettings& settings : cases)
        for (uint64_t seed = 1; seed <= 30; seed++)
        {
            Random::Game.Seed(seed);
            const bool isLevel = settings.minHeight == settings.maxHeight;
            const auto profile = floor->GenerateFloorHeights(settings, 6000);
            ASSERT_TRUE(floor->CanBuild(profile));

            int32_t straight = 0, slopes = 0;
            float covered = 0;
            for (size_t i = 1; i < profile.size(); i++)
            {
                ASSERT_GE(profile[i].x, static_cast<float>(settings.minHeight));
                ASSERT_LE(profile[i].x, static_cast<float>(settings.maxHeight));
                const bool isSlope = StepOf(profile, i) != 0;
                if (isSlope && slopes++ > 0)
                    ASSERT_GE(straight, settings.minStraightParts);
                straight = isSlope ? 0 : straight + 1;
                if (!isLevel)
                    ASSERT_LE(straight, settings.maxStraightParts);
                covered += isSlope ? 190 : 62;
            }
            EXPECT_EQ(slopes == 0, isLevel);
            EXPECT_GE(covered, 6000);
            EXPECT_LT(covered, 6190);
        }
}

TEST_F(FloorTest, SettingsWithoutAChoiceGoOnLevel)
{
    const auto profile = floor->GenerateFloorHeights({.maxHeight = 1, .minHeight = 1, .maxStraightParts = 2}, 1000);
    EXPECT_EQ(profile.size(), 18u);
    EXPECT_EQ(profile.back().x, 1);
}

TEST_F(FloorTest, ForeignProfilesAreCheckedBeforeTheyAreBuilt)
{
    const float nan = std::numeric_limits<float>::quiet_NaN();
    struct
    {
        std::vector<Vector2> profile;
        bool canBuild;
    } cases[] = {
        {{{0, 0}, {0, 2}, {1, 0}, {1, 0}, {0, 0}}, true},
        {{{0, 0}}, false},
        {{{0, 0}, {2, 0}}, false},
        {{{0, 0}, {0, 3}}, false},
        {{{0, 0}, {0, -1}}, false},
        {{{0, 0}, {nan, 0}}, false},
        {{{0, 0}, {0, nan}}, false},
        {{{1e9f, 0}, {1e9f, 0}}, false},
        {std::vector<Vector2>(5000), false},
    };
    for (const auto& [profile, canBuild] : cases)
        EXPECT_EQ(floor->CanBuild(profile), canBuild) << testing::PrintToString(&profile - &cases[0].profile);
}

TEST_F(FloorTest, CollidersLieOnTheSurfaceThatIsAnswered)
{
    const FloorSettings settings{.maxHeight = 2, .minHeight = -2};
    location->Init(&settings);

    const PhysicsQuery ground{.layers = Layer::MaskOf(Layer::Ground)};
    float lowest = 1e6f, highest = -1e6f;
    for (float x = -4900; x < 4900; x += 7)
    {
        const Vector3 surface = location->GetPositionOnFloor(x);
        const auto hit = Physics::Raycast({x, 1000}, {0, -1}, 3000, ground);
        ASSERT_TRUE(hit) << x;
        ASSERT_NEAR(hit->point.y, surface.y, 1) << x;
        lowest = std::min(lowest, surface.y);
        highest = std::max(highest, surface.y);
    }
    EXPECT_LT(lowest, highest); // the floor was uneven
    EXPECT_EQ(location->GetPositionOnFloor(9000), Vector3());

    const auto isSoilAt = [this](Vector2 point) {
        const std::vector<Sprite*> sprites = floor->Owner()->GetAllInChildren<Sprite>();
        return std::ranges::any_of(sprites, [&](const Sprite* sprite) {
            const Bounds area = sprite->GetBounds();
            return sprite->isVisible && area.Min().x < point.x && point.x < area.Max().x && area.Min().y < point.y &&
                   point.y < area.Max().y;
        });
    };
    for (const float side : {-1.0f, 1.0f})
    {
        EXPECT_TRUE(Physics::Raycast({0, 2000}, {side, 0}, 6000, ground)) << "nobody gets beyond the walls";
        EXPECT_TRUE(isSoilAt({side * 6000, location->GetPositionOnFloor(side * 4900).y - 5})) << "but the view does";
        EXPECT_TRUE(isSoilAt({side * 3000, lowest - 1500})) << "and it shows what is below";
    }

    floor->RemoveColliderAtX(30);
    int32_t holeWidth = 0;
    for (float x = -200; x < 250; x++)
        holeWidth += !Physics::Raycast({x, 1000}, {0, -1}, 3000, ground);
    EXPECT_GE(holeWidth, 60); // the width of a flat piece without its overlaps
    EXPECT_LE(holeWidth, 190);
}

TEST_F(FloorTest, FightersStandOnFlatPieces)
{
    const FloorSettings settings{.maxHeight = 2, .minHeight = -2, .maxStraightParts = 2};
    location->Init(&settings);
    for (int i = 0; i < 200; i++)
    {
        const Vector3 point = location->GetCharacterPositionForRange(-2500, -1500);
        EXPECT_GE(point.x, -2500);
        EXPECT_LE(point.x, -1500);
        EXPECT_EQ(std::fmod(point.y, 64), 0) << "on a slope at " << point.x;
    }
    const Vector3 exact = location->GetCharacterPositionForRange(-1234, -1234);
    EXPECT_EQ(exact, location->GetPositionOnFloor(-1234));
}

TEST_F(FloorTest, FightersStandWithBothFeetOnOneLevel)
{
    constexpr float foot = 40; // units from the fighter's middle to a foot
    Random::Game.Seed(4);
    const FloorSettings settings{.maxHeight = 2, .minHeight = -2, .minStraightParts = 2, .maxStraightParts = 3};
    floor->GenerateFloor(SceneObject::Create("Ground"), settings, 6000);
    for (float x = 1000; x < 5000; x += 17)
    {
        const Vector3 place = floor->PlaceToStand(x);
        EXPECT_NEAR(place.x, x, 200);
        for (const float side : {-foot, foot})
            EXPECT_NEAR(floor->GroundPositionAtX(place.x + side).y, place.y, 1) << "at " << x;
    }
}

TEST_F(GameTest, TheGroundGetsHillierWithWhatThePlayerHasReached)
{
    constexpr CharacterNameType player = CharacterNameType::Lumberjack;
    const auto enter = [](TournamentDifficultType difficulty) {
        return [=] { TournamentManager::Instance()->GenerateTournament(difficulty, player); };
    };
    const struct
    {
        GameType mode;
        std::vector<std::function<void()>> reached; // the player's progress, step by step
    } cases[] = {
        {GameType::VSComputer,
         {[] {}, [] { StatisticsManager::Instance()->SetWinsCount(3); },
          [] { StatisticsManager::Instance()->SetWinsCount(30); }}},
        {GameType::VSHuman, {[] {}, [] { StatisticsManager::Instance()->SetMatchesCountVSHuman(9); }}},
        {GameType::AppleShoot, {[] {}, [] { StatisticsManager::Instance()->SetFruitsSmashed(1); }}},
        {GameType::Tournament, {enter(TournamentDifficultType::Easy), enter(TournamentDifficultType::Hard)}},
    };
    for (const auto& [mode, reached] : cases)
    {
        float before = -1; // the ground's height difference in the previous step, units
        for (const auto& reach : reached)
        {
            ASSERT_NO_FATAL_FAILURE(StartInMenu());
            reach();
            StartDuel(player, CharacterNameType::Shark, mode);
            AwaitScreen();
            Location* location = LevelsManager::Instance()->CurrentLevel()->Location();
            const std::vector<float> heights = location->GetFloorHeightsForRange(-4900, 4900);
            ASSERT_FALSE(heights.empty());
            const auto [lowest, highest] = std::ranges::minmax(heights);
            EXPECT_GT(highest - lowest, before) << EnumName(mode) << ", step " << &reach - &reached.front();
            before = highest - lowest;
            TearDown();
        }
    }
}
