#include "GameTest.h"
#include "engine/Camera.h"
#include "engine/SceneObject.h"
#include "ui/DisableIfOpen.h"
#include "ui/GUIBounceControl.h"
#include "ui/GUILayoutCell.h"
#include "ui/GUILayouter.h"
#include "ui/Grid.h"
#include "ui/SizeHelper.h"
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
        row->Owner()->Add<GUILayoutUpdater>(); // changes nothing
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
        {{{FixedSize, 100}, {Flexible, 0}}, 300, false, {50, 100}}, // no weight, no room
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

// Three bounces, then a rest, then the next ones; none once it is hidden.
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
