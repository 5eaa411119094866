#include "ui/GUIScreenManager.h"

#include "engine/Camera.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "ui/GUIOrientationManger.h"
#include "ui/InterfaceParts.h"
#include "ui/ScreenDimentions.h"

#include <algorithm>

void GUIScreenManager::OnCreate()
{
    SingletonComponent::OnCreate();
    uiCamera = SceneObject::Create("GUICamera")->Add<Camera>();
    uiCamera->layers = static_cast<int32_t>(Layer::MaskOf(Layer::UI));
    uiCamera->clearsBackground = false;
    uiCamera->depth = 100; // over the match
    ListenWhileEnabled(GUIOrientationManger::OnDeviceOrientationChanged,
                       &GUIScreenManager::GUIOrientationManger_OnDeviceOrientationChanged);
    FitToWindow();
}

void GUIScreenManager::GUIOrientationManger_OnDeviceOrientationChanged(GUILayouterRotationType)
{
    FitToWindow();
    for (const Entry& entry : screens)
        entry.screen->Get<GUIScreen>()->Arrange(InterfaceParts::ScreenSize());
}

void GUIScreenManager::FitToWindow()
{
    const Vector2 pixels{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    uiCamera->halfHeight = pixels.y / 2;
    uiCamera->GetTransform()->SetPosition(pixels / 2);
    const float scale = 1 / GuiScale();
    GetTransform()->SetLocalScale({scale, scale, 1});
}

float GUIScreenManager::GuiScale()
{
    const float byWidth = static_cast<float>(ScreenDimentions::Width()) / static_cast<float>(Screen::Width());
    const float byHeight = static_cast<float>(ScreenDimentions::Height()) / static_cast<float>(Screen::Height());
    return byHeight < 1 ? std::min(byWidth, byHeight) : std::max(byWidth, byHeight);
}

void GUIScreenManager::ShowScreen(GUIScreenType type, WhenDone onFinished, bool)
{
    if (GUIScreen* hidden = GetScreenByType(type))
    {
        hidden->Owner()->SetActive(true);
        hidden->Arrange(InterfaceParts::ScreenSize());
        onFinished(hidden);
        return;
    }

    const SceneObject* screenTemplate = ScreenTemplate::Make(type);
    if (!screenTemplate)
    {
        CustomDebug::LogWarning("There is no screen " + std::string(EnumName(type)) + " yet");
        onFinished(nullptr);
        return;
    }
    if (type == GUIScreenType::Main)
        while (!screens.empty())
            HideCurrentScreen(true);
    SceneObject* screen = Instantiate(screenTemplate, GetTransform());
    screen->SetLocalPosition({0, 0, 500 - 100 * static_cast<float>(screens.size() + 1)});
    screens.push_back({type, screen});
    auto* shown = screen->Get<GUIScreen>();
    shown->SetType(type);
    shown->Arrange(InterfaceParts::ScreenSize());
    shown->GUIControl::Show(std::move(onFinished));
}

void GUIScreenManager::HideCurrentScreen(bool needRemoveFromStack, WhenDone onFinished, bool)
{
    if (screens.empty())
    {
        onFinished(nullptr);
        return;
    }
    const Ref<SceneObject> screen = screens.back().screen;
    if (needRemoveFromStack)
        screens.pop_back();

    auto* control = screen->Get<GUIControl>();
    if (control)
        control->Hide(nullptr);
    if (needRemoveFromStack)
        screen->Destroy();
    else
        screen->SetActive(false);
    onFinished(control);
}

void GUIScreenManager::HideCurrentAndShow(GUIScreenType type, WhenDone, bool)
{
    HideCurrentScreen(false);
    ShowScreen(type);
}

void GUIScreenManager::ShowPreviousScreen()
{
    HideCurrentScreen(true);
    if (!screens.empty())
        screens.back().screen->SetActive(true);
}

GUIScreen* GUIScreenManager::CurrentActiveScreen() const
{
    return screens.empty() ? nullptr : screens.back().screen->Get<GUIScreen>();
}

GUIScreen* GUIScreenManager::GetScreenByType(GUIScreenType type) const
{
    const auto found =
        std::find_if(screens.begin(), screens.end(), [=](const Entry& entry) { return entry.type == type; });
    return found == screens.end() ? nullptr : found->screen->Get<GUIScreen>();
}
