#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"

class FlatProgressBar;

// Shows how much of the game is loaded. On one store's platform, a clock is shown instead.
class LoadingBar : public Component
{
public:
    void OnCreate() override;
    void UpdateProgress(float curValue, float maxValue);

    Ref<FlatProgressBar> progress; // template value

private:
    REFLECT(LoadingBar, progress)
};

// The game's first picture. While it is shown, the game's files are downloaded, unless they lie beside the program.
class LoadingWithProgress : public Component
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnFrame() override;
    void Startup(Action<> completeCallback);

private:
    Routine Load(Action<> completeCallback);
    Routine FadeProgressBar(float current, float target); // percent

    // Template values
    Ref<LoadingBar> loadingBar;
    Ref<SceneObject> loadingGo2; // the clock that one platform shows instead of the bar

    REFLECT(LoadingWithProgress, loadingBar, loadingGo2)
};

// Loads the game's files and then opens the game's scene.
class ExtLaunchScene : public Component
{
public:
    void OnFirstFrame() override;

protected:
    std::string sceneName = "IntroScene"; // opened after the loading

private:
    void LoadScene();

    REFLECT(ExtLaunchScene)
};

// An ExtLaunchScene for tests.
class LaunchTest : public ExtLaunchScene
{
public:
    LaunchTest() { sceneName = "Game"; }

private:
    REFLECT(LaunchTest)
};

// Marks the launch scenes. Nothing uses the mark.
class FirstLoad : public Component
{
    REFLECT(FirstLoad)
};
