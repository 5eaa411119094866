#include "platform/RewardVideoPanel.h"

#include "core/Constants.h"
#include "core/LocalisationManager.h"
#include "engine/Clock.h"
#include "engine/Layers.h"
#include "engine/Physics.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "render/ColorQuad.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatUIItem.h"
#include "session/Managers.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"

#include <cmath>

constexpr float videoDuration = 5, refusalDuration = 2, goodbye = 0.5f; // seconds
constexpr Vector2 panelSize{830, 660}, barSize{640, 36};

void RewardVideoPanel::Open(bool isRefused, Action<bool> whenClosed)
{
    constexpr float nearest = -250; // over popups and the curtain between screens
    SceneObject* object = Instantiate(MakeTemplate(), Managers::Instance()->CachedGUIScreenManager()->GetTransform());
    object->SetLocalPosition(Vector3(InterfaceParts::ScreenSize() / 2) + Vector3{0, 0, nearest});
    auto* panel = object->Get<RewardVideoPanel>();
    panel->isRefused = isRefused;
    panel->whenClosed = std::move(whenClosed);
}

static FlatSlicedSprite* AddFrame(Transform* parent, std::string_view name, std::string_view region, Vector2 position,
                                  Vector2 size, int32_t order)
{
    SceneObject* object = SceneObject::CreateTemplate(name, parent);
    object->SetLayer(Layer::UI);
    object->SetLocalPosition(position);
    auto* frame = object->Add<FlatSlicedSprite>();
    frame->sortingOrder = order;
    frame->SetSprite("interface", region);
    frame->SetDimensions(size);
    return frame;
}

SceneObject* RewardVideoPanel::MakeTemplate()
{
    SceneObject* root = SceneObject::CreateTemplate("RewardVideoPanel");
    auto* panel = root->Add<RewardVideoPanel>();

    // Over the whole window, so that nothing behind it can be touched.
    constexpr Vector2 anyWindow{6000, 6000};
    SceneObject* shade = SceneObject::CreateTemplate("Shade", root);
    shade->SetLayer(Layer::UI);
    auto* dark = shade->Add<ColorQuad>();
    dark->SetAnchor(AnchorEnum::MiddleCenter);
    dark->SetSize(anyWindow);
    dark->SetTintColor(Color::FromHex(0x1a0f33).WithAlpha(0.84f));
    shade->Add<BoxCollider>()->SetBox({}, Vector3(anyWindow) + Vector3{0, 0, 1});
    shade->Add<FlatUIItem>();

    AddFrame(root, "Stage", "ui/stage", {0, 45}, {800, 465}, 1);
    AddFrame(root, "Ribbon", "ui/ribbon-violet", {0, 271}, {452, 89}, 2);
    panel->title = InterfaceParts::AddText(root, "Title", {0, 279}, 40, TextAnchor::MiddleCenter, 3);

    AddFrame(root, "BarTrack", "ui/health-track", {0, -235}, barSize, 1);
    panel->bar = AddFrame(root, "Bar", "ui/health-green", {0, -235}, barSize, 2);
    panel->bar->anchor = AnchorEnum::MiddleLeft;
    panel->bar->GetTransform()->SetLocalPosition({-barSize.x / 2, -235, 0});
    panel->message = InterfaceParts::AddText(root, "Message", {0, -291}, 34, TextAnchor::MiddleCenter, 3);
    panel->warning = InterfaceParts::AddText(root, "Warning", {0, -333}, 22, TextAnchor::MiddleCenter, 3);
    panel->warning->fontName = "plain";

    FlatSlicedSprite* close = AddFrame(root, "Close", "ui/button-red", {392, 272}, {66, 66}, 4);
    close->createsBoxCollider = true;
    close->GetTransform()->SetLocalPosition({392, 272, -1});
    InterfaceParts::AddPicture(close->Owner(), "Sign", "interface", "ui/symbol-close", {0, 2}, 5);
    panel->closeButton = close->Owner()->Add<FlatUIItem>();

    for (auto* part : root->GetAllInChildren<Renderer>())
        part->sortingLayer = SortingLayer::Overlayer;
    return root;
}

void RewardVideoPanel::OnCreate()
{
    closeButton->OnClick += {this, &RewardVideoPanel::Close};
    title->text = LocalisationManager::GetTextByKey("ui.video.header");
}

static std::string WithNumber(std::string text, int32_t number)
{
    constexpr std::string_view tag = Constants::LocalizationTags::NUMBER;
    const size_t at = text.find(tag);
    return at == text.npos ? text : text.replace(at, tag.size(), std::to_string(number));
}

void RewardVideoPanel::OnFrame()
{
    const Vector2 view = InterfaceParts::ScreenSize();
    const float scale = std::min({1.0f, view.x / panelSize.x, view.y / panelSize.y});
    GetTransform()->SetLocalScale({scale, scale, 1});
    GetTransform()->SetLocalPosition(Vector3(view / 2) + Vector3{0, 0, GetTransform()->LocalPosition().z});

    time += Clock::UnscaledDeltaTime();
    const float length = isRefused ? refusalDuration : videoDuration;
    bar->SetDimensions({barSize.x * std::min(time / length, 1.0f), barSize.y});
    bar->isVisible = !isRefused;

    const auto text = [](const char* key) { return LocalisationManager::GetTextByKey(key); };
    const int32_t secondsLeft = static_cast<int32_t>(std::ceil(length - time));
    if (isRefused)
        message->text = text("ui.popup.novideo.header");
    else if (secondsLeft > 0)
        message->text = WithNumber(text("ui.video.time"), secondsLeft);
    else
        message->text = text("ui.video.earned");
    warning->text = isRefused ? text("ui.popup.novideo.text") : secondsLeft > 0 ? text("ui.video.warning") : "";
    if (time >= length + goodbye)
        Close();
}

void RewardVideoPanel::Close()
{
    Owner()->Destroy();
    whenClosed(!isRefused && time >= videoDuration);
}
