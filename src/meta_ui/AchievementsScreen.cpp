#include "meta_ui/AchievementsScreen.h"

#include "engine/Table.h"
#include "meta_ui/GUIAchievement.h"
#include "meta_ui/GUIBalance.h"
#include "meta_ui/ShownFighter.h"
#include "online/GameCenterManager.h"
#include "progression/ProposalManager.h"
#include "render/ColorQuad.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIScrollView.h"
#include "session/ObjectsSpawner.h"
#include "ui/GUIButton.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"
#include "ui/SimpleScrollBar.h"

#include <algorithm>

static const ScreenTemplate ADDED(GUIScreenType::Achievements, &AchievementsScreen::MakeTemplate);

// The list's place, in units. It usually extends below the window.
constexpr float listTop = 90, listWidth = 707, listHeight = 1100;
constexpr Rect tallList{16, 645, 607, 944};

constexpr float barMargin = 12, barLength = 519, tallBarLength = 447;

// The bar is beside the list. Its thumb is a horizontal rectangle, turned upright.
SimpleScrollBar* AchievementsScreen::AddScrollBar(InterfaceParts& ui, FlatUIScrollView* view)
{
    constexpr float middle = 1124, top = listTop + barMargin, width = 7, thumbLength = 148;
    InterfaceParts track = ui.Group(ScreenPlace(middle - width / 2, top, width, barLength)
                                        .Tall(626, tallList.y + barMargin, 6, tallBarLength)
                                        .Holding(-1, 0),
                                    "ScrollBar");
    scrollTrack = track.Plain({middle - width / 2, top, width, barLength}, Color::FromHex(0x3a2a63))->GetTransform();
    ColorQuad* thumb = track.Plain({middle - thumbLength / 2, top, thumbLength, width}, Color::FromHex(0xb69df2));
    thumb->GetTransform()->SetLocalRotation(Quaternion::AboutZ(90));
    auto* bar = thumb->Owner()->Add<SimpleScrollBar>();
    bar->scrollView = view;
    bar->beginTransform = track.Group(ScreenPlace::Point(middle, top), "Begin").Object();
    bar->endTransform = track.Group(ScreenPlace::Point(middle, top + barLength), "End").Object();
    bar->barSprite = thumb;
    bar->isInversed = true; // scrolling down moves the content up
    return bar;
}

SceneObject* AchievementsScreen::MakeTemplate()
{
    constexpr float firstRow = 101, rowInterval = 118;
    InterfaceParts ui("AchievementsScreen");
    auto* screen = ui.Add<AchievementsScreen>();
    ui.NightBackground();

    InterfaceParts stage = ui.Group(ScreenPlace::Point(205, 490).Tall(320, 512, 0, 0).Holding(-1, 0), "Stage");
    screen->fighter = ShownFighter::AddTo(stage, {205, 490}, 1.28f);
    InterfaceParts count = stage.Panel({125, 558, 159, 52}, "pill");
    screen->countLabel = count.Text({205, 596}, 32, "", {.width = 140});

    FlatUIScrollView* view = nullptr;
    const ScreenPlace place = ScreenPlace(408, listTop, listWidth, listHeight)
                                  .Tall(tallList.x, tallList.y, tallList.width, tallList.height)
                                  .Holding(-1, 0);
    InterfaceParts list = ui.List(place, true, &view);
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
    screen->rowsHeight = top - listTop;
    screen->scrollBar = screen->AddScrollBar(ui, view);

    screen->backButton = ui.BackButton();
    screen->buttonAchievements = ui.Button({17, 97, 64, 61}, {.icon = "ui/symbol-medal"});
    screen->buttonAchievements->Owner()->SetActive(false);
    ui.Title("ui.achievements.header");
    GUIBalance::AddTo(ui);
    return ui.Object();
}

void AchievementsScreen::OnEnable()
{
    ListenWhileEnabled(backButton->OnClick, &AchievementsScreen::BackButton_OnClick);
    ListenWhileEnabled(buttonAchievements->OnClick, &AchievementsScreen::Achievements_OnClick);
}

void AchievementsScreen::Arrange(Vector2 viewSize)
{
    const bool isTall = viewSize.x < viewSize.y;
    const float scale = isTall ? tallList.width / listWidth : 1;
    const float height = (viewSize.y - ScreenAnchor::CameraRoom().y) / ScreenAnchor::PixelsPerUnit();
    const float seen = height - (isTall ? tallList.y : listTop);
    scrollView->contentLength = (rowsHeight - seen / scale) * ScreenPlace::pixelsPerUnit;

    constexpr float usualLength = barLength * ScreenPlace::pixelsPerUnit;
    const float barShare = (seen - 2 * barMargin) / (isTall ? tallBarLength : barLength);
    const float barEnd = usualLength * (0.5f - barShare);
    scrollTrack->SetLocalScale({1, barShare, 1});
    scrollTrack->SetLocalPosition({0, (usualLength / 2 + barEnd) / 2});
    scrollBar->endTransform->SetLocalPosition({0, barEnd});
    scrollView->ResetContentPosition();
    scrollBar->UpdatePosition();
}

void AchievementsScreen::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    fighter->Show(ObjectsSpawner::Instance()->FirstSelectedCharacterNameType());
    fighter->Play("win");
    for (GUIAchievement* row : achievements)
        row->Init();
    const auto reached = std::count_if(achievements.begin(), achievements.end(),
                                       [](const GUIAchievement* row) { return row->IsReached(); });
    countLabel->SetText(std::to_string(reached) + "/" + std::to_string(achievements.size()));
    GUIScreen::Show(std::move(onFinished), immediately, delay, callInvokes);
}

void AchievementsScreen::BackButton_OnClick() { GUIScreenManager::Instance()->ShowPreviousScreen(); }
void AchievementsScreen::Achievements_OnClick() { GameCenterManager::Instance()->OpenAchievements(); }

void AchievementsScreen::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    const auto finish = [whenHidden = std::make_shared<WhenDone>(std::move(onFinished))](GUIControl* screen) {
        ProposalManager* offers = ProposalManager::Instance();
        offers->CountCloseAchievementsScreen++;
        (*whenHidden)(screen);
        offers->ShowInterstitialMenu(false);
    };
    GUIScreen::Hide(finish, immediately, delay, callInvokes);
}
