#include "session/LaunchScene.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "platform/JSWrapper.h"
#include "render/FlatProgressBar.h"
#include "screens/LoaderPicture.h"
#include "session/StartGame.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"
#include "ui/ProgressBar.h"

SceneObject* LoadingWithProgress::MakeTemplate()
{
    InterfaceParts ui("LoadingWithProgress");
    auto* loading = ui.Add<LoadingWithProgress>();
    LoaderPicture::AddTo(ui.Object());
    loading->loadingBar = ui.Bar({368, 550, 400, 31}, "amber")->progressBar;
    return ui.Object();
}

// The game's own screens have a camera of theirs, which comes with them.
void LoadingWithProgress::OnCreate()
{
    auto* camera = SceneObject::Create("LaunchCamera", GetTransform())->Add<Camera>();
    camera->layers = static_cast<int32_t>(Layer::MaskOf(Layer::UI));
    camera->depth = 99; // over the match's, which is there before anything that it could show
    JSWrapper::inst()->TrackEvent("enter_game_loading");
}

void LoadingWithProgress::OnFrame()
{
    const float scale = 1 / GUIScreenManager::GuiScale();
    GetTransform()->SetLocalScale({scale, scale, 1});
    auto* camera = Owner()->GetInChildren<Camera>();
    camera->halfHeight = static_cast<float>(Screen::Height()) / 2;
    camera->GetTransform()->SetPosition(
        {static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2});
}

void LoadingWithProgress::Startup(Action<> completeCallback) { Load(std::move(completeCallback)); }

Routine LoadingWithProgress::Load(Action<> completeCallback)
{
    constexpr float manifestEnd = 30, filesEnd = 70, end = 100;
    co_await FadeProgressBar(0, manifestEnd);
    co_await FadeProgressBar(filesEnd, end);
    completeCallback();
}

Routine LoadingWithProgress::FadeProgressBar(float current, float target)
{
    constexpr float duration = 0.3f, whole = 100;
    const float speed = (target - current) / duration;
    for (; current < target; current += speed * Clock::UnscaledDeltaTime())
    {
        loadingBar->SetFillAmount(current / whole);
        co_await NextFrame();
    }
    loadingBar->SetFillAmount(target / whole);
    co_await NextFrame();
}

void ExtLaunchScene::Open() { Instantiate(LoadingWithProgress::MakeTemplate())->Add<ExtLaunchScene>(); }

void ExtLaunchScene::OnFirstFrame()
{
    Owner()->Get<LoadingWithProgress>()->Startup([self = Ref(this)] {
        StartGame();
        self->StayUntilFirstScreen();
    });
}

// The game comes up behind the picture, which may take a slow machine a second.
Routine ExtLaunchScene::StayUntilFirstScreen()
{
    co_await Until{[] {
        const GUIScreenManager* screens = GUIScreenManager::InstanceIfExist();
        return screens && screens->CurrentActiveScreen();
    }};
    Owner()->Destroy();
}
