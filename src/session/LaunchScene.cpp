/*
 * Shows the first picture while files are downloaded, then opens the next scene. Startup fetches
 * the manifest and passes the callback to Load, which moves the bar through three stretches and
 * calls it at the end; ExtLaunchScene uses that call to load the scene. If the manifest or the
 * scene can't be loaded, a LaunchNotice offers to repeat that step.
 */
#include "session/LaunchScene.h"

#include "core/CustomDebug.h"
#include "core/GameObjectExtension.h"
#include "core/ProjectBuildDefines.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "platform/JSWrapper.h"
#include "render/FlatProgressBar.h"
#include "screens/LoaderPicture.h"
#include "session/GameScene.h"
#include "session/LaunchNotice.h"
#include "ui/GUIScreenManager.h"
#include "ui/IdleMotion.h"
#include "ui/InterfaceParts.h"
#include "ui/ProgressBar.h"

static bool IsOnVela() { return JSWrapper::inst()->Platform == ePlatforms::VELA; }

// The reverse of the clock's test in LoadingWithProgress::OnCreate, so either the bar or the clock
// is visible.
void LoadingBar::OnCreate() { Owner()->SetActive(!IsOnVela()); }

void LoadingBar::UpdateProgress(float curValue, float maxValue)
{
    constexpr float percent = 100;
    CustomDebug::LogFormat(">>>>>: {0}, {1}", {std::to_string(curValue / percent), std::to_string(maxValue / percent)});
    // Both values are percent: 30 of 100 fills 0.3 of the bar. The maximum must not be zero.
    progress->SetFillAmount(curValue / maxValue);
}

SceneObject* LoadingWithProgress::MakeTemplate()
{
    InterfaceParts ui("LoadingWithProgress");
    auto* loading = ui.Add<LoadingWithProgress>();
    LoaderPicture::AddTo(ui.Object());
    const ProgressBar* bar = ui.Bar({368, 550, 400, 31}, "amber");
    loading->loadingBar = bar->Owner()->Add<LoadingBar>();
    loading->loadingBar->progress = bar->progressBar;

    InterfaceParts clock = ui.Group({528, 525, 80, 80}, "Clock");
    clock.Picture({568, 565}, "ui/timer", 1.5f);
    clock.Picture({568, 565}, "ui/timer-hand", 1.5f)->Owner()->Add<IdleMotion>()->turnSpeed = 200;
    loading->loadingGo2 = clock.Object();

    constexpr int32_t behindScreens = -100; // the first screen covers all of this, which goes one frame later
    GameObjectExtension::RaiseSortingOrderRecursively(ui.Object(), behindScreens);
    return ui.Object();
}

// Creates a camera for the first picture, since the one for the game's own screens doesn't exist yet.
void LoadingWithProgress::OnCreate()
{
    loadingGo2->SetActive(IsOnVela());

    auto* camera = SceneObject::Create("LaunchCamera", GetTransform())->Add<Camera>();
    camera->layers = static_cast<int32_t>(Layer::MaskOf(Layer::UI));
    camera->depth = 99; // over the match's camera, which exists before there is a match
    JSWrapper::inst()->TrackEvent("enter_game_loading");
}

void LoadingWithProgress::OnFrame()
{
    // Undoes the interface's scale. With the camera below, one unit is one pixel: on a screen of
    // 1136 by 640, half the height is 320 and the centre is (568, 320). Repeated in each frame, so
    // it follows a change of size.
    const float scale = 1 / GUIScreenManager::GuiScale();
    GetTransform()->SetLocalScale({scale, scale, 1});
    auto* camera = Owner()->GetInChildren<Camera>();
    camera->halfHeight = static_cast<float>(Screen::Height()) / 2;
    camera->GetTransform()->SetPosition(
        {static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2});
}

constexpr float whole = 100; // percent

// The callback is moved either to Load or into the notice, whose button starts again from zero.
void LoadingWithProgress::Startup(Action<> completeCallback)
{
    loadingBar->UpdateProgress(0, whole);
    JSWrapper::inst()->DownloadManifest([self = Ref(this), loaded = std::move(completeCallback)](bool isThere) mutable {
        if (isThere)
            self->Load(std::move(loaded));
        else
            LaunchNotice::Show(self->GetTransform(),
                               [self, loaded = std::move(loaded)]() mutable { self->Startup(std::move(loaded)); });
    });
}

Routine LoadingWithProgress::Load(Action<> completeCallback)
{
    constexpr float manifestEnd = 30, filesEnd = 70;
    const auto showFile = [bar = loadingBar](int32_t number, int32_t count) {
        // Converted before dividing, since whole numbers would give 0 until the last file. File 5
        // of 10 gives 0.5, which puts the bar at 30 + 0.5 * 40 = 50.
        const float share = static_cast<float>(number) / static_cast<float>(count);
        bar->UpdateProgress(manifestEnd + share * (filesEnd - manifestEnd), whole);
    };
    co_await FadeProgressBar(0, manifestEnd);
    co_await JSWrapper::inst()->DownloadFiles(ProjectSpecific::GetFirstLoads(), nullptr, showFile);
    co_await FadeProgressBar(filesEnd, whole);
    completeCallback();
}

// Takes about 0.3 seconds whatever the distance: from 0 to 30 the speed is 100 percent per second.
// Unscaled time keeps it moving even if the game's time stands still.
Routine LoadingWithProgress::FadeProgressBar(float current, float target)
{
    constexpr float duration = 0.3f;
    const float speed = (target - current) / duration;
    for (; current < target; current += speed * Clock::UnscaledDeltaTime())
    {
        loadingBar->UpdateProgress(current, whole);
        co_await NextFrame();
    }
    // The loop stops short of the target or past it, so the exact value is set here and gets a
    // frame to be drawn.
    loadingBar->UpdateProgress(target, whole);
    co_await NextFrame();
}

void ExtLaunchScene::OnFirstFrame()
{
    Owner()->Get<LoadingWithProgress>()->Startup([self = Ref(this)] { self->LoadScene(); });
}

void ExtLaunchScene::LoadScene()
{
    JSWrapper::inst()->LoadScene(sceneName, LoadSceneMode::Single, [self = Ref(this)](bool isThere) {
        // The files are loaded by now, so trying again repeats only this call.
        if (!isThere)
            LaunchNotice::Show(self->GetTransform(), [self] { self->LoadScene(); });
    });
}

// Picture and driver must share one object, because ExtLaunchScene looks for LoadingWithProgress
// on its own owner.
template <class Driver>
static SceneObject* OpenLaunchScene()
{
    SceneObject* scene = InstantiateOnce(LoadingWithProgress::MakeTemplate());
    scene->Add<FirstLoad>();
    scene->Add<Driver>();
    return scene;
}

// Both scenes count as shown at once. They differ in the driver, and so in the scene that follows:
// "IntroScene" or "Game".
static const GameScene launchScenes[] = {{"LaunchScene", OpenLaunchScene<ExtLaunchScene>, [] { return true; }},
                                         {"LaunchTest", OpenLaunchScene<LaunchTest>, [] { return true; }}};
