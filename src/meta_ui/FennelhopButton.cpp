#include "meta_ui/FennelhopButton.h"

#include "engine/Skeleton.h"
#include "platform/JSWrapper.h"
#include "progression/StatisticsManager.h"
#include "render/FlatBaseSprite.h"
#include "ui/GUIControl.h"
#include "ui/InterfaceParts.h"
#include "ui/TweenPosition.h"

// Adds a part that rises from below the view's edge, and sinks again when the control is hidden.
static InterfaceParts AddRising(InterfaceParts& ui, GUIControl* control, const ScreenPlace& place, float height)
{
    InterfaceParts part = ui.Still().Group(place, "Rising");
    auto* rising = part.Add<TweenPosition>();
    rising->useAbsolutePosValues = true;
    rising->beginPosition = {0, -height};
    rising->endPosition = {};
    rising->useCurve = true;
    rising->animationCurve = Curve::Bezier(0.2f, 1.4f, 0.4f, 1);
    rising->duration = 0.4f;
    control->AddTween(rising);
    control->deactivateOnHideObjects.push_back(part.Object());
    part.Object()->SetActive(false);
    return part;
}

SceneObject* FennelhopButton::MakeTemplate()
{
    constexpr float portraitScale = 0.72f;
    InterfaceParts ui("FennelhopButton");
    auto* promotion = ui.Add<FennelhopButton>();
    promotion->buttonType = FennelhopButtonType::Fatality;
    promotion->showControl = ui.Add<GUIControl>();
    const ScreenPlace place = ScreenPlace(17, 537, 80, 80).Tall(17, 1034, 80, 80).Holding(0, 1);
    InterfaceParts corner = AddRising(ui, promotion->showControl, place, 130);
    GUIButton* button = corner.Button(place, {.colour = PartColour::Violet, .icon = "portrait/59"});
    button->icon->SetScale({portraitScale, portraitScale});
    corner.Badge({90, 541});
    promotion->downloadButton = button;
    return ui.Object();
}

SceneObject* FennelhopButton::MakeAnnouncerTemplate()
{
    InterfaceParts ui("FennelhopAnnouncer");
    auto* promotion = ui.Add<FennelhopButton>();
    promotion->buttonType = FennelhopButtonType::Anouncer;
    promotion->showControl = ui.Add<GUIControl>();
    const ScreenPlace place = ScreenPlace(362, 467, 390, 172).Tall(238, 964, 390, 172).Holding(0.5f, 1);
    InterfaceParts stage = AddRising(ui, promotion->showControl, place, 260);
    stage.Actor({417, 660}, "fighters/59", 0.95f)->defaultAnimation = "win";
    InterfaceParts bubble = stage.Panel({495, 467, 256, 154}, "bubble");
    bubble.Picture({468, 540}, "ui/bubble-tail")->GetTransform()->SetLocalEuler({0, 0, -90}); // points at the hero
    bubble.Text({623, 514}, 20, "ui.popup.newgame.text",
                {.width = 230, .color = Color::FromHex(0x3d2c5c), .isPlain = true});
    promotion->downloadButton =
        bubble.Button({523, 549, 200, 56}, {.text = "ui.popup.newgame.button", .colour = PartColour::Green});
    return ui.Object();
}

void FennelhopButton::AddTo(InterfaceParts ui, const ScreenPlace& place)
{
    constexpr float portraitScale = 0.45f;
    InterfaceParts part = ui.Group(place, "Promotion");
    auto* promotion = part.Add<FennelhopButton>();
    promotion->buttonType = FennelhopButtonType::MiniGame;
    GUIButton* button = part.Button(
        place, {.text = "ui.popup.newgame.button", .colour = PartColour::Green, .icon = "portrait/59", .textSize = 22});
    button->icon->GetTransform()->SetLocalScale({portraitScale, portraitScale, 1});
    promotion->downloadButton = button;
}

void FennelhopButton::OnEnable()
{
    if (downloadButton)
        ListenWhileEnabled(downloadButton->OnClick, &FennelhopButton::DownloadButton_OnClick);
}

void FennelhopButton::Show()
{
    if (showControl)
        showControl->Show();
}

void FennelhopButton::Hide()
{
    if (showControl)
        showControl->Hide();
}

void FennelhopButton::DownloadButton_OnClick()
{
    constexpr const char* storePage = "https://overarm.example/other-game";
    StatisticsManager::Instance()->SetIsFennelhopButtonClicked(true);
    Hide();
    JSWrapper::inst()->OpenURL(storePage);
}
