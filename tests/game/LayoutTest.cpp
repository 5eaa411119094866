#include "GameTest.h"
#include "engine/Camera.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/FlatUIMask.h"
#include "render/FlatUIScrollView.h"
#include "screens/SplashLoader.h"
#include "ui/DisableIfOpen.h"
#include "ui/GUIBounceControl.h"
#include "ui/GUILayoutCell.h"
#include "ui/GUILayouter.h"
#include "ui/Grid.h"
#include "ui/ScreenDimentions.h"
#include "ui/SimpleScrollBar.h"
#include "ui/SizeHelper.h"
#include "ui/SizeSetter.h"
#include "ui/TweenFOV.h"

class LayoutTest : public GameTest
{
protected:
    void SetUp() override { ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false})); }

    struct Cell
    {
        GUILayoutCellType type;
        float size;
    };
    static std::vector<float> MiddlesOf(const std::vector<Cell>& cells, float length, bool isInversed)
    {
        auto* row = SceneObject::Create("Row")->Add<GUILayouter>();
        row->isInversed = isInversed;
        row->Owner()->Add<GUILayoutUpdater>(); // must not affect the layout
        std::vector<const SceneObject*> objects;
        for (const auto& [type, size] : cells)
        {
            auto* cell = SceneObject::Create("Cell", row->GetTransform())->Add<GUILayoutCell>();
            cell->SetType(type);
            cell->SetSizeValue(size);
            objects.push_back(cell->Owner());
        }
        row->SetOccupiedPixels({0, 0, length, 100});
        std::vector<float> middles;
        for (const SceneObject* object : objects)
            middles.push_back(object->LocalPosition().x);
        return middles;
    }
};

TEST_F(LayoutTest, ARowSharesWhatIsLeft)
{
    using enum GUILayoutCellType;
    struct
    {
        std::vector<Cell> cells;
        float length;
        bool isInversed;
        std::vector<float> middles;
    } cases[] = {
        {{{FixedSize, 100}, {FixedSize, 200}, {Flexible, 1}}, 736, false, {50, 200, 518}},
        {{{FixedSize, 100}, {FixedSize, 200}, {Flexible, 1}}, 736, true, {686, 536, 218}},
        {{{Flexible, 1}, {Flexible, 2}}, 301, false, {301 / 6.0f, 100 + 301 / 3.0f}},
        {{{FixedSize, 100}, {Flexible, 0}}, 300, false, {50, 100}}, // without weight, a cell gets no width
        {{{Flexible, 1}, {FixedSize, GUILayouter::DEFAULT_OFFSET}, {Flexible, 1}}, 220, false, {50, 110, 170}},
    };
    for (const auto& [cells, length, isInversed, middles] : cases)
    {
        const std::vector<float> found = MiddlesOf(cells, length, isInversed);
        for (size_t i = 0; i < middles.size(); i++)
            EXPECT_NEAR(found[i], middles[i], 0.01f) << length << ", cell " << i;
    }
}

TEST_F(LayoutTest, ALayoutShowsItselfInItsOwnOrientation)
{
    SceneObject* object = SceneObject::Create("Upright");
    object->SetActive(false);
    object->Add<GUILayouter>()->rotationType = GUILayouterRotationType::Portrait;
    object->SetActive(true);
    Run(0.1f);
    EXPECT_FALSE(object->IsActive());
    Screen::Resize(736, 1308);
    Run(0.1f);
    EXPECT_TRUE(object->IsActive());
    EXPECT_EQ(object->Get<GUILayouter>()->OccupiedPixels()->height, 1308);
}

TEST_F(LayoutTest, WhatIsHiddenByOthersComesBackAfterThem)
{
    SceneObject *source = SceneObject::Create("Source"), *other = SceneObject::Create("Other");
    auto* rule = SceneObject::Create("Rule")->Add<DisableIfOpen>();
    rule->SourceTarget = source;
    rule->CheckTargets = {other};
    for (const bool isOpen : {true, false, true})
    {
        other->SetActive(isOpen);
        Run(0.1f);
        EXPECT_EQ(source->IsActive(), !isOpen);
    }
}

// The interface is a quarter higher than its design, and twice as wide.
class SizeSetterTest : public LayoutTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(Start({.hasWindow = false}));
        design = *SizeHelperSettings::Instance();
        SizeHelperSettings::Instance()->baseWidth = ScreenDimentions::Width() / 2;
        SizeHelperSettings::Instance()->baseHeight = ScreenDimentions::Height() * 4 / 5;
        ASSERT_NEAR(SizeHelper::MinFactor(), 1.25f, 0.003f);
        original = SceneObject::CreateTemplate("Part");
        original->SetLocalPosition({10, 7});
    }
    void TearDown() override
    {
        *SizeHelperSettings::Instance() = design;
        LayoutTest::TearDown();
    }

    template <class Setter>
    Setter* Add()
    {
        auto* setter = original->Add<Setter>();
        setter->roundFloatPreference = RoundFloatEnum::RoundToInteger;
        return setter;
    }

    SizeHelperSettings design;
    Ref<SceneObject> original;
};

TEST_F(SizeSetterTest, APlaceIsFittedOnceUnlessThatIsForced)
{
    Add<PositionSetter>();
    auto* setter = Instantiate(original.Get())->Get<PositionSetter>();
    setter->Init();
    EXPECT_EQ(setter->GetTransform()->LocalPosition(), Vector3(13, 9));
    setter->ForceInit();
    EXPECT_EQ(setter->GetTransform()->LocalPosition(), Vector3(16, 11));

    original->Get<PositionSetter>()->destroyAfterInit = true;
    const SceneObject* part = Instantiate(original.Get());
    Advance();
    EXPECT_FALSE(part->Get<PositionSetter>());
    EXPECT_EQ(part->LocalPosition(), Vector3(13, 9));
}

TEST_F(SizeSetterTest, EachKindFitsItsOwnSizeAndAllButTheScaleAlsoThePlace)
{
    original->SetLocalScale({4, 8, 1});
    original->Add<FlatUIMask>()->size = {100, 40};
    original->Add<BoxCollider>()->SetBox({}, {100, 40, 1});
    original->Add<FlatSprite>()->SetScale({4, 8});
    Add<ScaleSetter>();
    Add<MaskSetter>()->maskFactorType = SizeFactor::OnlyHeightFactor;
    Add<ColliderSetter>()->colliderFitType = Fit::Width;
    Add<SpriteSetter>()->spriteFactorType = SizeFactor::TwoFactor;
    const SceneObject* part = Instantiate(original.Get());
    EXPECT_EQ(part->LocalScale(), Vector3(5, 10, 1));
    EXPECT_EQ(part->Get<FlatUIMask>()->size, Vector2(100, 50));
    EXPECT_EQ(part->Get<BoxCollider>()->Size().XY(), Vector2(static_cast<float>(ScreenDimentions::Width()), 50));
    EXPECT_EQ(part->Get<FlatSprite>()->Scale(), Vector2(8, 10));
    EXPECT_EQ(part->LocalPosition(), Vector3(20, 14)) << "three times";
}

TEST_F(LayoutTest, AThumbFollowsItsListAndStaysOnItsTrack)
{
    Run(0.1f);
    GUIScreenManager::Instance()->HideCurrentAndShow(GUIScreenType::Achievements);
    AwaitScreen();
    Run(1);
    const auto* bar = GUIScreenManager::Instance()->CurrentActiveScreen()->Owner()->GetInChildren<SimpleScrollBar>();
    const float top = bar->beginTransform->Position().y, bottom = bar->endTransform->Position().y;
    const auto thumbAt = [bar](float share) {
        bar->scrollView->ScrollTo(share * bar->scrollView->contentLength);
        return bar->barSprite->GetBounds();
    };
    for (const float beyond : {0.0f, 0.1f})
    {
        EXPECT_NEAR(thumbAt(-beyond).Max().y, top, 1);
        EXPECT_NEAR(thumbAt(1 + beyond).Min().y, bottom, 1);
    }
    EXPECT_NEAR(thumbAt(0.5f).centre.y, (top + bottom) / 2, 1);
}

TEST_F(LayoutTest, ASplashCoversTheViewForTwoSecondsThenFadesAndGoes)
{
    struct Watch : Component
    {
        void OnEnable() override { ListenWhileEnabled(SplashLoader::OnSplashRemoved, &Watch::Count); }
        void Count() { removals++; }
        int32_t removals = 0;
    };
    const auto* watch = SceneObject::Create("Watch")->Add<Watch>();
    for (const Vector2 window : {Vector2{1308, 736}, {736, 1308}, {900, 900}})
    {
        SCOPED_TRACE(window.x);
        Screen::Resize(static_cast<int32_t>(window.x), static_cast<int32_t>(window.y));
        Run(0.1f);
        const int32_t before = watch->removals;
        const Ref picture(SceneObject::Create("Splash")->Add<FlatSpriteFromTexture>());
        picture->Owner()->Add<SplashLoader>();
        const Vector2 view{static_cast<float>(ScreenDimentions::Width()),
                           static_cast<float>(ScreenDimentions::Height())};
        const Bounds covered = picture->GetBounds();
        EXPECT_LT((covered.centre.XY() - view / 2).Length(), 1);
        EXPECT_NEAR(std::min(covered.Size().x - view.x, covered.Size().y - view.y), 0, 1) << "and no larger";

        Run(1.9f);
        EXPECT_EQ(picture->color.a, 1);
        Run(0.35f);
        ASSERT_TRUE(picture);
        EXPECT_NEAR(picture->color.a, 0.5f, 0.2f);
        EXPECT_EQ(watch->removals, before);
        Run(0.4f);
        EXPECT_FALSE(picture);
        EXPECT_EQ(watch->removals, before + 1);
    }
}

// The control bounces three times, rests and bounces again, until it is hidden.
TEST_F(LayoutTest, ABouncingControlRestsBetweenItsSessions)
{
    auto* control = SceneObject::Create("Bouncing")->Add<GUIBounceControl>();
    control->BounceTween()->beginScale = {2, 2, 1};
    control->loopBounce = true;
    control->duration = 0.5f;
    control->bounceSessionTime = 1.2f;
    control->bounceSessionDelay = 3;
    Clock::SetTimeScale(1);
    control->Show();
    const auto bounces = [control] {
        const float before = control->GetTransform()->LocalScale().x;
        Run(0.1f);
        return control->GetTransform()->LocalScale().x != before;
    };
    EXPECT_TRUE(bounces());
    Run(1.6f);
    EXPECT_FALSE(bounces());
    Run(3);
    EXPECT_TRUE(bounces());
    control->HideImmediately();
    EXPECT_FALSE(bounces());
}

TEST_F(LayoutTest, CellsAndCamerasFitTheView)
{
    SceneObject* object = SceneObject::Create("Fitted");
    auto* grid = object->Add<Grid>();
    grid->cellWidth = 100;
    grid->cellHeight = 50;
    SizeHelper::RecalculateGrid(grid, SizeFactor::TwoFactor, RoundFloatEnum::DontRoundFloat);
    EXPECT_FLOAT_EQ(grid->cellWidth, 100 * SizeHelper::WidthFactor());
    EXPECT_FLOAT_EQ(grid->cellHeight, 50 * SizeHelper::HeightFactor());

    auto* camera = object->Add<Camera>();
    TweenFOV::SetFieldOfView(*camera, 40.26f);
    SizeHelper::RecalculateFOV(camera, SizeFactor::One, RoundFloatEnum::RoundToInteger);
    EXPECT_NEAR(TweenFOV::FieldOfView(*camera), 40, 0.01f);
}
