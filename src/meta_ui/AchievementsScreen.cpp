#include "meta_ui/AchievementsScreen.h"

#include "duel/LevelsManager.h"
#include "engine/Table.h"
#include "meta_ui/GUIAchievement.h"
#include "meta_ui/GUIBalance.h"
#include "meta_ui/ShownFighter.h"
#include "progression/ProposalManager.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIScrollView.h"
#include "session/Managers.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIButton.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

static const ScreenTemplate added(GUIScreenType::Achievements, &AchievementsScreen::MakeTemplate);

SceneObject* AchievementsScreen::MakeTemplate()
{
    constexpr float firstRow = 101, rowInterval = 118, listTop = 90, listHeight = 549;
    InterfaceParts ui("AchievementsScreen");
    auto* screen = ui.Add<AchievementsScreen>();
    ui.NightBackground();

    InterfaceParts stage = ui.Group(ScreenPlace::Point(205, 490).Tall(320, 500, 0, 0), "Stage");
    screen->fighter = ShownFighter::AddTo(stage, {205, 490}, 1.28f);
    InterfaceParts count = stage.Panel({125, 558, 159, 52}, "pill");
    screen->countLabel = count.Text({205, 596}, 32, "", {.width = 140});

    FlatUIScrollView* view = nullptr;
    InterfaceParts list = ui.List(ScreenPlace(408, listTop, 707, listHeight).Tall(16, 645, 607, 471), true, &view);
    screen->scrollView = view;
    float top = firstRow;
    for (const AchievementInfo& info : ReadTable<AchievementInfo>("achievements_screen.json"))
    {
        GUIAchievement* row = GUIAchievement::AddTo(list, top);
        row->typeAchievement = info.typeAchievement;
        row->reachedLevelAchievemnt = info.reachedLevelAchiviement;
        screen->achievements.push_back(row);
        top += rowInterval;
    }
    view->contentLength = (top - listTop - listHeight) * ScreenPlace::pixelsPerUnit;

    screen->backButton = ui.BackButton();
    ui.Title("ui.achievements.header");
    GUIBalance::AddTo(ui);
    return ui.Object();
}

void AchievementsScreen::OnEnable()
{
    ListenWhileEnabled(backButton->OnClick, &AchievementsScreen::BackButton_OnClick);
}

void AchievementsScreen::Arrange(Vector2) { scrollView->ResetContentPosition(); }

void AchievementsScreen::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    fighter->Show(Managers::Instance()->CachedLevelsManager()->ObjectsSpawner()->FirstSelectedCharacterNameType());
    fighter->Play("win");
    for (GUIAchievement* row : achievements)
        row->Init();
    const auto reached = std::count_if(achievements.begin(), achievements.end(),
                                       [](const GUIAchievement* row) { return row->IsReached(); });
    countLabel->SetText(std::to_string(reached) + "/" + std::to_string(achievements.size()));
    GUIScreen::Show(std::move(onFinished), immediately, delay, callInvokes);
}

void AchievementsScreen::BackButton_OnClick() { Managers::Instance()->CachedGUIScreenManager()->ShowPreviousScreen(); }

void AchievementsScreen::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    const auto finish = [whenHidden = std::make_shared<WhenDone>(std::move(onFinished))](GUIControl* screen) {
        ProposalManager* offers = Managers::Instance()->CachedProposalManager();
        offers->CountCloseAchievementsScreen++;
        (*whenHidden)(screen);
        offers->ShowInterstitialMenu(false);
    };
    GUIScreen::Hide(finish, immediately, delay, callInvokes);
}
