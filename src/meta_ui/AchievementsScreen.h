#pragma once

#include "progression/MicroachievementsManager.h"
#include "ui/GUIScreen.h"

class FlatTextMesh;
class FlatUIScrollView;
class GUIAchievement;
class GUIButton;
class InterfaceParts;
class ShownFighter;
class SimpleScrollBar;

// All achievements, with a row for each of their levels, beside the player's fighter.
class AchievementsScreen : public GUIScreen
{
public:
    // A row: an achievement, and the target value of the row's level
    struct AchievementInfo
    {
        MicroachievementType typeAchievement{};
        int32_t reachedLevelAchiviement = 0;

        REFLECT(AchievementInfo, typeAchievement, reachedLevelAchiviement)
    };

    static SceneObject* MakeTemplate();

    void OnEnable() override;
    void Arrange(Vector2 viewSize) override;
    using GUIScreen::Hide;
    using GUIScreen::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;
    void BackButtonPressed() override { BackButton_OnClick(); }
    void BackButton_OnClick();
    void Achievements_OnClick(); // opens the game service's achievements

private:
    SimpleScrollBar* AddScrollBar(InterfaceParts& ui, FlatUIScrollView* view);

    // Template values
    Ref<FlatUIScrollView> scrollView;
    Ref<SimpleScrollBar> scrollBar;
    Ref<Transform> scrollTrack;
    Ref<FlatTextMesh> countLabel;
    Ref<GUIButton> backButton;
    Ref<GUIButton> buttonAchievements; // stays hidden
    Ref<ShownFighter> fighter;
    std::vector<Ref<GUIAchievement>> achievements;
    float rowsHeight = 0; // units, of all rows together

    REFLECT(AchievementsScreen, scrollView, scrollBar, scrollTrack, countLabel, backButton, buttonAchievements, fighter,
            achievements, rowsHeight)
};
